/*
 * Loads four celebrations, each under the name that belongs to the current project, and hangs
 * copies of them below its own object. LoadAll first waits for the services and the bundles, then
 * starts the loads without waiting for each. Every load is to end in an answer, and WaitInit waits
 * for four.
 */
#include "EmotionsFactory.h"

#include "app/services/Projects.h"
#include "app/services/ServiceProvider.h"
#include "engine/World.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/scene/GameObjectUtils.h"

namespace slot_machine {

REGISTER(EmotionsFactory)

using framework::AssetBundleSceneManager;

engine::Task<> EmotionsFactory::LoadAll() {
  co_await app::ServiceProvider::WaitForInitialization();
  co_await AssetBundleSceneManager::WaitForInitialization();
  Load(spinWinEmotionAggregator, _spinWin);
  Load(freeSpinsEmotionAggregator, _freeSpins);
  Load(bonusGameEmotionAggregator, _bonusGame);
  Load(winEmotionAggregator, _win);
}

template <class T>
void EmotionsFactory::Load(const EmotionAggregator& emotion, engine::Ref<T>& instance) {
  const bool isVelmora = app::CurrentProject() == app::ProjectType::VelmoraSlots;
  // The callbacks write to instance, a field of this component, so they may run only while it
  // lives.
  const auto add = [this, &instance](T& loaded) {
    instance = &framework::GameObjectUtils::AddChild(Owner(), loaded, true, false);
    ++_answered;
  };
  // A failure counts as an answer and leaves the field null; with only three answers WaitInit
  // would not end.
  const auto goOnWithout = [this] { ++_answered; };
  try {
    framework::AssetBundleRef<T> asset(isVelmora ? emotion.velmoraSlotsEmotion
                                                 : emotion.cobbletonSlotEmotion);
    asset.LoadAsset(AssetBundleSceneManager::AssetBundleManager(), &Owner(), engine::IfAlive(this, add),
                    engine::IfAlive(this, goOnWithout));
  } catch (const std::exception&) {
    GetWorld().ReportError();
    goOnWithout();
  }
}

}  // namespace slot_machine
