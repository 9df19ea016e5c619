#include "AchievementPopup.h"

namespace ui {

REGISTER(AchievementPopup)

class AchievementPopup::ShowPopupAction : public app::IAction {
 public:
  explicit ShowPopupAction(AchievementPopup& popup) : _popup(&popup) {}
  void Play() override {
    if (_popup) _popup->PlayHint();
  }
  bool InProgress() override { return _popup && _popup->InProgress(); }

 private:
  engine::Ref<AchievementPopup> _popup;
};

void AchievementPopup::SetData(engine::Ref<TopRightPopupsManager> corner,
                               const app::AchievementPopupData& achievement) {
  _topRightPopupsManager = std::move(corner);
  if (icon) icon->ShowNamed(achievement.icon);
  nameLabel->SetText(achievement.title);
  slotNameLabel->SetText(achievement.slotName);
}

void AchievementPopup::ShowHint() {
  _topRightPopupsManager->ShowPopup(std::make_shared<ShowPopupAction>(*this));
}

}  // namespace ui
