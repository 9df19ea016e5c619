#pragma once

#include "LobbyItemButtons.h"
#include "LobbyProgressManager.h"
#include "app/slot_list/SlotAvailabilityInfo.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/touch/Collider.h"
#include "engine/touch/ProgressBar.h"
#include "lobby/loading/SceneLoader.h"

namespace lobby {

class LobbyController;

// A slot that is announced, but not there yet.
struct ComingSoonInfo {
  std::string name;  // the slot's id
  std::string icon;  // none shows the tile's own picture
  std::map<std::string, std::string> aditionalIcons;
  DESCRIBE(ComingSoonInfo, (), name, icon, aditionalIcons)
};

// Shows something more of a tile's slot. It stands anywhere in the tile, and may come at any time. Features
// put theirs into the tiles' place "Tile".
class LobbyItemElement : public engine::Component {
 public:
  virtual void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) = 0;
  void OnStart() override;
  DESCRIBE(LobbyItemElement, (Component))

 private:
  friend class LobbyItem;
  bool _knowsSlot = false;
};

// A slot machine in the lobby, or in a window that offers it. A tap opens the slot; it is downloaded first
// where that is needed, and the tile shows how far it is.
class LobbyItem : public engine::Component {
 public:
  struct Binding {
    app::SlotAvailabilityInfo info;
    std::shared_ptr<LobbyProgressManager> progressManager;
    std::function<void()> hideHints;  // of all tiles of the list
    std::optional<ComingSoonInfo> comingSoonInfo;
    bool noInteractionState = false;  // only to be looked at
    bool openToAll = false;           // an event opens it to players of any level
    std::function<void()> open = {};  // what a tap opens in place of the slot, once that is downloaded
  };
  // Unless it is forced, nothing happens when the tile shows this slot already.
  void SetupNewInfo(Binding binding, bool force);
  // A slot outside the lobby's row, open to the player: whoever shows it knows that they may play it. A tap
  // may open something else in its place.
  void ShowAlone(const std::string& slot, std::function<void()> open = nullptr);
  void UpdateItem();  // the slot may be downloaded or open by now
  const std::string& GetSlotName() const { return _binding.info.name; }

  void PlayUnlockAnimation();
  void HideHint() { buttons->HideHint(); }
  void DownloadSlotBundle();
  void LoadScene();
  void SetController(engine::Ref<LobbyController> controller) { _controller = std::move(controller); }
  void SetTouchable(bool touchable) { collider->SetEnabled(touchable && _isUsable); }
  void SetUsable(bool usable);  // for elements that close the slot

  engine::Event<bool /*isLoaded*/> OnDownloadBtnUpdate;
  engine::Event<> OnStartSlotDownload;

  // A further picture of the slot, by what it is for.
  struct IconInfo {
    std::string itemId;
    engine::Ref<engine::SpriteRenderer> sprite;
    DESCRIBE(IconInfo, (), itemId, sprite)
  };
  engine::Ref<LobbyItemButtons> buttons;
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::SpriteRenderer> icon;
  engine::Ref<engine::SpriteRenderer> filledIcon;  // over the icon, as far as the download is
  std::vector<IconInfo> aditionalIcons;
  engine::Ref<engine::SceneObject> iconComingSoon;  // in place of an icon that there isn't
  engine::Ref<engine::SceneObject> soonSign;        // for any slot that isn't there yet
  engine::Ref<engine::ProgressBar> progress;
  engine::Ref<SceneLoader> sceneLoader;
  engine::Ref<engine::SceneObject> openToAllBadge;
  bool opensOverWindows = false;  // once it is downloaded, even if a window is open
  void OnCreate() override;
  DESCRIBE(LobbyItem, (Component), buttons, collider, icon, filledIcon, aditionalIcons, iconComingSoon,
           soonSign, progress, sceneLoader, openToAllBadge, opensOverWindows, LoadScene, DownloadSlotBundle)

 private:
  friend class LobbyItemElement;
  void Setup();
  void Setup(LobbyItemElement& element) const;
  ComingSoonInfo Shown() const;
  bool IsComingSoon() const { return _binding.comingSoonInfo || Shown().icon.empty(); }
  app::ISlotBundleLoader& Loader() const;
  void UpdateIcon(const std::string& name, const std::map<std::string, std::string>& aditional);
  void ToDisabledState();
  void HandleItemLock();
  void OnUnlockAnimationFinish();
  void UpdateDownloadButton();
  void PressLockBtn(bool showHint);
  void PressDownloadBtn(bool showHint);
  void UpdateProgressState();
  engine::Task<> EnterAfterDownload();
  void Enter();
  bool CanOpenByItself() const;

  Binding _binding;
  std::shared_ptr<LobbyProgressManager> _ownProgress;  // of a slot that stands alone
  engine::Connections _downloadsOfOwn;
  bool _isUsable = true;
  engine::Ref<LobbyController> _controller;  // none in a window
  engine::TaskHandle _download;
  engine::Connection _progress, _failure;
};

}  // namespace lobby
