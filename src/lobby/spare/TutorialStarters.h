#pragma once

#include "engine/touch/TouchItem.h"
#include "lobby/tutorial/TutorialSteps.h"

namespace lobby {

// For players without any experience, in one scene alone, or in all but one.
class TutorialElementZeroExpAndScene : public TutorialElementBasedOnObjects {
 public:
  bool IsReady() const override { return true; }
  bool CanStartTutorial() const override;

  std::string currentSceneName;
  bool currentSceneNameEqual = true;
  DESCRIBE(TutorialElementZeroExpAndScene, (TutorialElementBasedOnObjects), currentSceneName,
           currentSceneNameEqual)
};

// Stands for steps that come from a template. Without them it is never ready.
class TutorialLoaderX : public TutorialElement {
 public:
  bool IsReady() const override { return bool(_instance); }
  bool CanStartTutorial() const override { return _instance && _instance->CanStartTutorial(); }
  void StartTutorial() override;
  void StopTutorial() override;

  engine::Ref<engine::SceneObject> tutorialPrefab;  // with a TutorialController on its root
  void OnCreate() override;
  DESCRIBE(TutorialLoaderX, (TutorialElement), tutorialPrefab)

 protected:
  void Take(const engine::SceneObject& instance) { _instance = instance.Get<TutorialController>(); }

 private:
  engine::Ref<TutorialController> _instance;
};

// The same for a template in a bundle, which is there later: an AssetBundleRefForGO on the same object calls.
class TutorialLoader : public TutorialLoaderX {
 public:
  void OnTutorialLoaded();
  void TryStartTutor();

  bool startTutorialAfterLoad = false;
  DESCRIBE(TutorialLoader, (TutorialLoaderX), startTutorialAfterLoad, OnTutorialLoaded, TryStartTutor)
};

// Starts a tutorial when its scene does, as soon as windows may open.
class TutorialStarter : public engine::Component {
 public:
  engine::Ref<TutorialElement> tutorial;
  void OnStart() override { Run(Begin()); }
  DESCRIBE(TutorialStarter, (Component), tutorial)

 private:
  engine::Task<> Begin();
};

// Starts a tutorial, or stops it, each time that its object is shown.
class TutorialStartStopper : public engine::Component {
 public:
  engine::Ref<TutorialElement> tutorial;
  void OnStart() override { Run(Begin()); }
  void OnEnable() override;
  DESCRIBE(TutorialStartStopper, (Component), tutorial)

 private:
  engine::Task<> Begin();

  bool _isReady = false;
};

// Lets something be touched only while its own object is shown.
class TutorialUIItemController : public engine::Component {
 public:
  engine::Ref<engine::TouchItem> item;
  void OnEnable() override { Switch(true); }
  void OnDisable() override { Switch(false); }
  DESCRIBE(TutorialUIItemController, (Component), item)

 private:
  void Switch(bool on) {
    if (item) item->SetEnabled(on);
  }
};

// Hands the CameraAnchor beside it a camera of another scene, by its object's name.
class LobbyTutorialCameraAnchor : public engine::Component {
 public:
  std::string cameraName;
  void OnStart() override;
  DESCRIBE(LobbyTutorialCameraAnchor, (Component), cameraName)
};

}  // namespace lobby
