#include "commerce/vip/VipStatusPresenter.h"
#include "lobby/tiles/LobbyItem.h"
#include "ui/FeaturePlace.h"

namespace sibling::quest_map {

// The slot that comes with the VIP status, beside the window that tells of the status.
class VipStatusVipSlotLobbyItem : public engine::Component {
 public:
  engine::Ref<lobby::LobbyItem> slotItem;
  std::string vipSlotName = "RuzuDerUda";

  void OnStart() override {
    _changes +=
        commerce::VipStatusPresenter::Current().OnStateChanged.Connect([this](const auto&) { Show(); });
    Show();
  }
  DESCRIBE(VipStatusVipSlotLobbyItem, (Component), slotItem, vipSlotName)

 private:
  void Show() {
    const bool isVip = commerce::VipStatusPresenter::Current().IsVip();
    slotItem->Owner().SetActive(isVip);
    if (isVip) slotItem->ShowAlone(vipSlotName);
  }

  engine::Connections _changes;
};

REGISTER(VipStatusVipSlotLobbyItem)
static const ui::PartOfPlace inStatus("VipStatus", "vip/tile");

}  // namespace sibling::quest_map
