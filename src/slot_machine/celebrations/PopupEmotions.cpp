#include "PopupEmotions.h"

#include <algorithm>

#include "SpinWinEmotion.h"
#include "app/slot/Actions.h"
#include "framework/log/Log.h"
#include "framework/scene/GameObjectUtils.h"
#include "framework/texts/LocaleExtension.h"

namespace slot_machine {

REGISTER(EmotionAnimatorEventListener)
REGISTER(BigWinEmotion)
REGISTER(AllOfOneKindEmotion)

using Action = PopupEmotion::Action;

class PopupEmotion::ShowPopupAction : public app::ExtraSpinAction {
 public:
  ShowPopupAction(PopupEmotion& emotion, engine::Ref<engine::Animator> animator, std::string openTrigger)
      : ExtraSpinAction(&emotion), _animator(std::move(animator)), _openTrigger(std::move(openTrigger)) {}

  void OnAnimationEnd() { _isSeen = true; }
  bool IsSeen() const { return _isSeen; }

 private:
  engine::Task<> Process() override {
    _animator->SetTrigger(_openTrigger);
    co_await UntilTold(_isSeen);
    _isSeen = true;
    _animator->SetTrigger("Close");
    CompleteAction();
  }

  engine::Ref<engine::Animator> _animator;
  std::string _openTrigger;
  bool _isSeen = false;
};

bool PopupEmotion::IsPending() const {
  const auto popup = _popup.lock();
  return popup && !popup->IsSeen();
}

void PopupEmotion::OnAnimationEnd() {
  if (const auto popup = _popup.lock()) popup->OnAnimationEnd();
}

Action PopupEmotion::Show(Popups popups, engine::Ref<engine::Animator> animator, std::string openTrigger) {
  const auto popup = std::make_shared<ShowPopupAction>(*this, std::move(animator), std::move(openTrigger));
  _popup = popup;
  return std::make_shared<app::AnonymousAction>([popups = std::move(popups), popup] {
    constexpr double patience = 6;  // seconds, in which another popup may be there
    if (popups) popups->ShowPopup(popup, patience);
  });
}

void BigWinEmotion::OnCreate() {
  for (const auto& prefab : {bigWinPrefab, hugeWinPrefab, epicWinPrefab}) {
    _instances.emplace_back(&framework::GameObjectUtils::AddChild(Owner(), *prefab, true, false));
    const auto listener = _instances.back()->Owner().Get<EmotionAnimatorEventListener>();
    _connections += listener->OnAnimationEndEvent.Connect([this] { OnAnimationEnd(); });
  }
}

Action BigWinEmotion::TryShowEmotion(Popups popups, int64_t reward, int64_t bet) {
  const auto tier = SpinWinEmotion::TierOf(reward, bet);
  if (IsPending() || tier == SpinWinEmotion::None) return nullptr;
  framework::Log::Warning("Show big win emotion");
  return Show(std::move(popups), _instances.at(size_t(tier)), "open");
}

Action AllOfOneKindEmotion::TryShowEmotion(Popups popups, const std::vector<app::SlotWinningPayLine>& lines,
                                           int reelsCount) {
  const bool isFull = std::ranges::count(lines, reelsCount, &app::SlotWinningPayLine::matchIcons) > 0;
  if (!isFull || IsPending()) return nullptr;
  using namespace framework;
  if (label)
    label->SetText(LocaleExtension::GetText(Locale::CurrentLocale(), "celebration_of_a_kind", reelsCount));
  return Show(std::move(popups), animator, "FiveOfKind");
}

}  // namespace slot_machine
