#pragma once

#include "app/slot/ProgressInfo.h"
#include "engine/picture/TextMesh.h"
#include "ui/widgets/AlignObjects.h"
#include "ui/windows/WindowOf.h"

namespace social {

// One of the accounts in the window, with a button to go on with it.
class MergeAccountInfo : public engine::Component {
 public:
  void Setup(const app::ProgressInfo& info, std::function<void()> choose);
  void Choose() { engine::Fire(_choose); }

  engine::Ref<engine::TextMesh> money, level, lastVisit;
  struct SocialVariantView {
    app::SocialNetwork network = app::SocialNetwork::None;
    engine::Ref<engine::SceneObject> view;
    DESCRIBE(SocialVariantView, (), network, view)
  };
  std::vector<SocialVariantView> socialNetworks;
  DESCRIBE(MergeAccountInfo, (Component), money, level, lastVisit, socialNetworks, Choose)

 private:
  std::function<void()> _choose;
};

struct MergeWindowInfo {
  app::ProgressInfo left, right;
  std::function<void(const app::ProgressInfo&)> onChoose;
};

// Lets the player choose between two accounts that can't both go on.
class MergeWindow : public ui::WindowOf<ui::WindowType::MergeAccountsWindow, MergeWindowInfo> {
 public:
  // An account without experience, for which nobody has paid, is worth no question. Gives nothing when the
  // player doesn't want to choose.
  static engine::Task<std::optional<app::ProgressInfo>> ChooseBetweenAccounts(app::ProgressInfo left,
                                                                              app::ProgressInfo right);

  bool TryClose() override { return true; }  // a back key pressed in passing decides nothing
  void Cancel() { Close(); }

  engine::Ref<MergeAccountInfo> left, right;
  DESCRIBE(MergeWindow, (WindowOf), left, right, Cancel)

 protected:
  void Fill(const MergeWindowInfo& info) override;
  bool IsTrackable() const override { return false; }
};

}  // namespace social
