/*
 * Shows the current quest beside the slot: its picture, task, spins left, reward and progress.
 * UIXSlotQuestComponent::Show does the work, called by every quest update and, through
 * UpdateQuestData, for a single stop of a spin. It hands the quest to the icon drawer and the spin
 * counter, then lets bar and percentage run from what was shown before, which it remembers in
 * _questId and _shownPart. The animations for completing and failing are coroutines that the
 * caller can await.
 */
#include "UIXSlotQuestComponent.h"

#include <cmath>

#include "AfterQuest.h"
#include "engine/Answer.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/scene/TransformUtils.h"
#include "framework/texts/Locale.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/hints/HintsManager.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/Progress.h"
#include "ui/texts/TextRunnerExtension.h"

namespace events::quests {

using namespace engine;
using framework::AssetBundleRef;
using framework::AssetBundleSceneManager;
using framework::Locale;

REGISTER(SlotXQuestIconDrawer)
REGISTER(SlotXQuestBar)
REGISTER(UIXSlotQuestSpinCounter)
REGISTER(UIXSlotQuestComponent)

void SlotXQuestIconDrawer::ShowIcon(const SlotXQuest& quest) {
  const SlotXQuestData& now = quest.Now();
  _picture = now.icon;
  if (now.icon.empty() || !icon->ShowNamed(now.icon)) {
    // The picture of the kind, such as "quests/win_n_coins", stands in at once, and stays if
    // LoadPicture finds nothing to load.
    icon->ShowNamed("quests/" + std::string(NameOf(now.type)));
    LoadPicture();
  }
  if (limitedSpins) limitedSpins->SetActive(now.iconLimit == 1);
  if (iconWin) iconWin->SetActive(now.iconWin == 1);
}

// Outside of its slot a symbol isn't in memory. A slot that is still to be downloaded isn't worth the wait.
void SlotXQuestIconDrawer::LoadPicture() {
  if (_picture.find(':') == std::string::npos || !AssetBundleSceneManager::IsInitialized()) return;
  AssetBundleRef<Sprite> symbol(_picture);
  const auto manager = AssetBundleSceneManager::AssetBundleManager();
  const auto bundle = framework::AssetBundleManagerExtension::GetBundle(manager, symbol.BundleName());
  if (!bundle || !bundle->IsBundleCached()) return;
  // The load may end after another quest has been shown. Comparing the name asked for with the
  // current one keeps an old symbol from replacing the newer picture.
  const auto show = [this, asked = _picture](Sprite& sprite) {
    if (_picture == asked) icon->sprite = &sprite;
  };
  symbol.LoadAsset(manager, &Owner(), show);
}

void SlotXQuestBar::Show(const SlotXQuest& quest) {
  const SlotXQuestData& now = quest.Now();
  bar->SetValue(quest.Part());
  fill->SetActive(now.progress > 0);
  label->SetText(ui::ShortProgress(now.progress, now.goal) + " / " + ui::ShortNumber(now.goal));
}

void UIXSlotQuestSpinCounter::UpdateQuestData(const SlotXQuest& quest) {
  const SlotXQuestState& state = quest.Now().state;
  const bool isLimited = state.spinsLimit > 0;
  const std::string description = quest.Description();
  // Only one of the two places carries the description: with a limit this label is emptied and the
  // counter view takes over.
  originalDescription->SetText(isLimited ? "" : description);
  counterView->SetActive(isLimited);
  if (!isLimited) return;
  descriptionLabel->SetText(description);
  countLabel->SetText(std::to_string(state.spinsLeft));
  // The division is between integers: a limit of 25 warns from 2 spins left, one below 10 only at
  // 0.
  if (animator) animator->SetBool("isSpinPure", state.spinsLeft <= state.spinsLimit / 10);
}

void UIXSlotQuestComponent::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnCurrentQuestUpdate.Connect([this] { Show(-1, nullptr); });
  _connections += _presenter->OnSpin.Connect([this] {
    ui::HintsManager::Current().Forget(hint);
    hint->Stop();
  });
  Show(-1, nullptr);
}

std::shared_ptr<SlotXQuest> UIXSlotQuestComponent::Quest() const {
  return std::dynamic_pointer_cast<SlotXQuest>(_presenter->CurrentQuest());
}

void UIXSlotQuestComponent::ShowPart(float part) {
  progress->SetValue(part);
  // The bar takes its value first, since the spark is placed at the right edge of the fill that
  // results. An empty or full bar has no spark.
  framework::TransformUtils::SetGlobalPosX(spark->transform, progress->FillBounds().max.x);
  spark->SetActive(part > 0 && part < 1);
}

void UIXSlotQuestComponent::Show(int respinNumber, std::function<void()> onGrown) {
  const auto quest = Quest();
  questPanel->SetActive(bool(quest));
  if (!quest) {
    hint->StopImmediately();
    // Whoever waits for the growth is answered even without a quest, or UpdateQuestData would
    // never go on.
    return Fire(onGrown);
  }
  icon->ShowIcon(*quest);
  spinCounter->UpdateQuestData(*quest);
  hintLabel->SetText(quest->Now().hint.empty() ? quest->Description() : quest->Now().hint);
  const std::string reward = ui::Number(quest->Now().reward.money);
  rewardLabel->SetText(reward);
  completeRewardLabel->SetText("+" + reward);

  const float part = quest->Part(respinNumber), before = std::exchange(_shownPart, part);
  const auto write = [part](float now) {
    // While the number runs it keeps one decimal, so that its width doesn't jump; on the final
    // value a zero decimal is dropped.
    return Locale::CurrentCulture().Format(ui::PercentOf(now, 1), now == part ? "0.#" : "0.0") + "%";
  };
  const bool isNew = std::exchange(_questId, quest->Id()) != quest->Id();
  // A new quest jumps to its progress, as growing from that of another one would mean nothing. If
  // only the part is unchanged, the bar is left alone, so a growth under way goes on.
  if (isNew || part == before) {
    if (isNew) ShowPart(part);
    progressLabel->SetValue(write(part));
    return Fire(onGrown);
  }
  if (part > before && progressSound) ui::AudioPlayer::PlayOneShot(progressSound);
  ui::TextRunnerExtension::Animate(progressLabel, before, part, write, nullptr, progressAnimTime);
  // Starts from where the bar really stands, which after a growth that was cut short is less than
  // _shownPart said.
  _growth.Kill();
  _growth = Tween::Run(*this, progressAnimTime, [=, this, from = progress->Value()](float done) {
    ShowPart(std::lerp(from, part, done));
  });
  // Only a full bar keeps the caller waiting, and it answers whether the growth ends or is cut
  // short. Anything less answers at once and grows on beside the game.
  if (part >= 1 && onGrown)
    _growth.OnEnd(onGrown).OnCutShort(onGrown);
  else
    Fire(onGrown);
}

Task<> UIXSlotQuestComponent::UpdateQuestData(int respinNumber) {
  const Answer grown;
  Show(respinNumber, grown.Success());
  co_await grown;
}

// The end of the quest before may have brought a new level, whose card is still to be read.
void UIXSlotQuestComponent::StartQuest() {
  if (!Quest()) return;
  animator->SetTrigger("start_quest");
  hint->ShowNext();
}

void UIXSlotQuestComponent::QuestIconPress() {
  StartQuest();
  hint->Show();
}

// The server has paid with the spin: these coins only show what for. Where a window hands them over, it does.
Task<> UIXSlotQuestComponent::ShowCompleteQuestAnimation() {
  hint->StopImmediately();
  animator->SetTrigger("complete");
  if (questCompleteSound) ui::AudioPlayer::PlayOneShot(questCompleteSound);
  if (const auto quest = Quest(); quest && quest->Now().reward.money > 0 && !AfterQuest::IsAnything())
    ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, *rocket);
  // The time is fixed by the field; neither the animator nor the flight of the coins is awaited.
  co_await Seconds(questCompleteLength);
}

Task<> UIXSlotQuestComponent::ShowQuestFailed() {
  hint->StopImmediately();
  animator->SetTrigger("QuestFailed");
  if (questFailedSound) ui::AudioPlayer::PlayOneShot(questFailedSound);
  co_await Seconds(questFailedLength);
}

}  // namespace events::quests
