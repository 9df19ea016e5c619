/*
 * Draws the collections window: rows of drawers, the hint about a single item, and the filters
 * above them. UpdateWindow builds the rows from fresh packs, filtered and sorted, whenever a
 * service, tab or toggle changes. Presses go from a row through SetRow to OnCollectPack or
 * OnFindItemPress. While a drawer is being collected, _isCollecting holds all rebuilding back.
 * _shown and _rows must keep the same order, since ShowDrawer finds a row by its place in _shown.
 */
#include "DwCollectionsWindow.h"

#include <algorithm>

#include "CollectionsSorter.h"
#include "DwUserCollections.h"
#include "app/player/UserServices.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "engine/platform/Preferences.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/quests/QuestStartWindowLauncher.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextWith.h"
#include "ui/widgets/Rows.h"

namespace sibling::canal {

REGISTER(CollectionWindowItem)
REGISTER(CollectionsWindowRewardItem)
REGISTER(CollectionsPackScrollItem)
REGISTER(CollectionItemHint)
REGISTER_WINDOW(DwCollectionsWindow, DwCollectionsWindow::Open())

using namespace engine;

// --- What lies in a drawer

void CollectionWindowItem::Set(const CollectionItem& item) {
  const bool isHeld = item.count > 0;
  itemSprite->Owner().SetActive(isHeld);
  itemSpriteDisabled->Owner().SetActive(!isHeld);
  (isHeld ? itemSprite : itemSpriteDisabled)->ShowNamed(item.Picture());
  SetShining(false);
  // A single item shows no number, three show "×3".
  itemCountLabel->SetText(item.count > 1 ? "×" + ui::ShortNumber(item.count) : "");
}

void CollectionsWindowRewardItem::Set(const CollectionReward& reward) {
  item->Owner().SetActive(reward.item.id != 0);
  if (reward.item.id != 0) item->ShowNamed(reward.item.Picture());
  keyItem->Owner().SetActive(reward.key != CollectionKeyType::None);
  // Both keys share one picture, and the usual one is drawn grey.
  keyItem->grey = reward.key == CollectionKeyType::Usual ? 1 : 0;
  coinsItem->SetActive(reward.coins > 0);
  coinsCountText->SetText(ui::ShortNumber(reward.coins));
  row->ForceAlign();
}

// --- A drawer

void CollectionsPackScrollItem::Set(const CollectionPack& pack) {
  // The row may be filled again after ShowRewardAnimation has shut its drawer, so the animator
  // starts afresh.
  drawer->Rebind();
  title->SetText(pack.name);
  ui::ShowRows(*items, *itemModel, pack.items,
               [this](CollectionWindowItem& view, const CollectionItem& item) {
                 view.Set(item);
                 view.onPress = [this, item, place = &view.Owner()] { Fire(onItem, item, *place); };
               });
  reward->Set(pack.reward);
  prize->ShowNamed(pack.reward.item.id != 0 ? pack.reward.item.Picture() : "kit-icons/key");
  // Only one of the two buttons is active at a time, so they can share the tag by which tutorials
  // tap them.
  collectButton->Owner().tag = findButton->Owner().tag = pack.ButtonTag();
  const CollectionItem* const missing = pack.FirstMissing();
  collectButton->Owner().SetActive(!missing);
  selectionSparkles->SetActive(!missing);
  findButton->Owner().SetActive(missing);
  // FirstMissing prefers what can be had, so an unusable button means that none of the missing
  // items can be had yet.
  findButton->SetUsable(missing && missing->isKnown);
  collectButton->SetUsable(true);
}

void CollectionsPackScrollItem::ShowRewardAnimation() {
  // Keeps the button from being pressed again while the drawer shuts; Set makes it usable again.
  collectButton->SetUsable(false);
  drawer->SetTrigger("Shut");
  ui::AudioPlayer::PlayOneShot(rewardSound);
}

// --- What an item is

// A relic comes from a drawer of finds, and a find from a slot, which may still be closed.
static std::string PlaceOf(const CollectionItem& item) {
  // Having a source marks the item as a relic, so the slot is looked up only for the rest. An
  // unknown slot gets the text for one that is yet to come.
  if (const DwCollection* const source = DwCollections::Current().GetSource(item.id))
    return ui::TextWith("artefacts_hint_info", {{"name", source->name}});
  const DwSlot* const slot = DwSlots::Current().Find(item.slotId);
  if (!slot) return framework::Locale::GetText("park_coming_slot");
  return ui::TextWith(item.isKnown ? "finds_in_slot" : "finds_in_closed_slot", {{"slot", slot->displayName}});
}

void CollectionItemHint::Show(const CollectionItem& item, const SceneObject& place) {
  nameLabel->SetText(item.name);
  placeLabel->SetText(PlaceOf(item));
  goButton->SetActive(item.isKnown);
  slotNotAvail->SetActive(!item.isKnown);

  constexpr float above = 2, margin = 2.9f, upperMargin = 0.75f;
  const auto board = Owner().Parent()->Get<SpriteRenderer>();
  // Never below zero, because clamp needs its lower bound not to exceed the upper one, and a
  // narrow board would turn them round.
  const float reach = std::max(0.f, board->size.x / 2 - margin);
  const Vector2 at = Owner().Parent()->transform.ToLocal(place.transform.WorldPosition()).Flat();
  // On a board 20 wide the reach is 7.1. An item at 9 puts the hint at 7.1 and its tip 1.9 to the
  // right, so the tip still points at the item.
  const float middle = std::clamp(at.x, -reach, reach);
  const float height = std::min(at.y + above, board->size.y / 2 - upperMargin);
  Owner().transform.SetPosition(Vector3(middle, height, Owner().transform.Position().z));
  tip->transform.SetPosition(
      Vector3(at.x - middle, tip->transform.Position().y, tip->transform.Position().z));
  Owner().SetActive(true);
}

// --- The window

bool CollectionsWindowInfo::CanCloseWindowWhenCollect() const {
  const auto& profile = app::ServiceProvider::userServices->CurrentProfile();
  // One goal that is met is enough, and a goal of 0 was not asked for. With silverKeys at 2, a
  // profile with 2 or more fits.
  return (relic != 0 && DwUserCollections::Current().CountOf(relic) > 0) ||
         (silverKeys > 0 && profile.keysSilver >= silverKeys) ||
         (goldKeys > 0 && profile.keysGold >= goldKeys);
}

static std::optional<DwCollectionType> ChooseTab(const CollectionsWindowInfo& info) {
  using enum DwCollectionType;
  // An explicit tab wins, then the goal: gold keys come from relics, while relics and silver keys
  // come from finds. Without a goal, a level with something to collect is chosen, relics first.
  // With no result the tab stays as it is.
  if (info.tab) return info.tab;
  if (info.goldKeys > 0) return SecondLevel;
  if (info.relic != 0 || info.silverKeys > 0) return FirstLevel;
  for (const DwCollectionType type : {SecondLevel, FirstLevel})
    if (std::ranges::any_of(CollectionPack::All(type), &CollectionPack::CanCollect)) return type;
  return std::nullopt;
}

void DwCollectionsWindow::Open(CollectionsWindowInfo info) { Show(std::move(info)); }

static constexpr auto optionShowActive = "CollectionsWindow_optionShowActive";

void DwCollectionsWindow::Fill(const CollectionsWindowInfo& info) {
  _isCollecting = _closesAfterCollect = false;
  hint->Hide();
  toggleSortControl->SetOn(true);
  // This choice outlasts the window, while sorting is switched on at each opening.
  toggleActiveControl->SetOn(Preferences::GetInteger(optionShowActive) != 0);
  if (const auto tab = ChooseTab(info)) tabs->Select(int(*tab));
  scrollableArea->SetValue(0);

  const auto update = [this](const auto&...) { UpdateWindow(); };
  const auto show = [this](const auto&...) {
    hint->Hide();
    scrollableArea->SetValue(0);
    UpdateWindow();
  };
  // Connected only after the controls have their first values, so that setting those up doesn't
  // run the handlers.
  _connections += tabs->Changed.Connect(show);
  _connections += toggleSortControl->Changed.Connect(show);
  _connections += toggleActiveControl->Changed.Connect([show](bool isOn) {
    Preferences::SetInteger(optionShowActive, isOn);
    show();
  });
  _connections += DwCollections::Current().OnChange.Connect(update);
  _connections += DwTasks::Current().OnChange.Connect(update);
  Follow(DwUserCollections::Current());
}

void DwCollectionsWindow::OnClosed() {
  _connections.Clear();
  BaseEventWindow::OnClosed();
}

// The screen may have been turned.
void DwCollectionsWindow::OnLateUpdate() {
  const float length = itemsScrollGrid->cellHeight * float(_shown.size());
  // The hint was placed for the old layout, so it goes when the length changes. With 4 rows of
  // height 3 the length is 12.
  if (std::exchange(scrollableArea->contentLength, length) != length) hint->Hide();
}

void DwCollectionsWindow::UpdateWindow() {
  // Otherwise a change that arrives with the reward would redraw the drawer before the player has
  // seen it shut. OnCollectPack makes up for the skipped update.
  if (_isCollecting) return;
  auto packs = CollectionPack::All(Tab());
  // Taken before the filter, so that a filter which leaves nothing shows the notice and not the
  // loading sign.
  const bool isKnown = !packs.empty(), areFinds = Tab() == DwCollectionType::FirstLevel;
  if (areFinds && toggleActiveControl->IsOn()) std::erase_if(packs, std::not_fn(IsActiveInTasksPack));
  if (toggleSortControl->IsOn()) packs = SortCollectionPacks(std::move(packs));
  activeOption->SetActive(areFinds);
  loading->SetActive(!isKnown);
  emptyNotice->SetActive(isKnown && packs.empty());

  _shown.clear();
  for (const CollectionPack& pack : packs) _shown.push_back(pack.id);
  _rows =
      ui::ShowRows(itemsScrollGrid->Owner(), *itemInstance, packs,
                   [this](CollectionsPackScrollItem& row, const CollectionPack& pack) { SetRow(row, pack); });
  // Sets the new length at once, so that a ScrollTo in the same call, as in ShowDrawer, works with
  // it.
  OnLateUpdate();
}

void DwCollectionsWindow::SetRow(CollectionsPackScrollItem& row, const CollectionPack& pack) {
  row.Set(pack);
  // The pack is captured by value, since the list it comes from ends with UpdateWindow.
  row.onCollect = [this, &row, pack] { Run(OnCollectPack(&row, pack)); };
  // FirstMissing isn't null here, because the find button is active only while something is
  // missing.
  row.onFind = [this, pack] { OnFindItemPress(*pack.FirstMissing()); };
  row.onItem = [this](const CollectionItem& item, SceneObject& place) {
    hint->onGo = [this, item] { OnFindItemPress(item); };
    hint->Show(item, place);
  };
}

// The player sees the drawer shut before anything else changes.
Task<> DwCollectionsWindow::OnCollectPack(Ref<CollectionsPackScrollItem> row, CollectionPack pack) {
  // A second press during a collecting ends here, as the flag was already set.
  if (std::exchange(_isCollecting, true)) co_return;
  DwUserCollections& collections = DwUserCollections::Current();
  const Answer<bool> answer;
  collections.Collect(pack, row->collectButton->Owner(), answer.Success());
  bool hasAll = false;  // at some moment: the slot that wants a key takes it at once
  // Once true it stays true, so a key that is spent again between two looks still counts.
  const auto look = [&] { return hasAll = hasAll || Opened().CanCloseWindowWhenCollect(); };
  constexpr double secondsToSee = 1.5, patience = 5;
  const bool isCollected = (co_await answer).value_or(false);
  if (isCollected) {
    row->ShowRewardAnimation();
    // The condition is never true, so the full 1.5 seconds pass while look goes on watching.
    co_await UntilOrAfter(secondsToSee, [&] { return look() && false; });
    // Up to 5 more seconds, cut short when the goal is met or no more keys are arriving.
    co_await UntilOrAfter(patience, [&] { return look() || !collections.AreKeysArriving(); });
  }
  // Must come before UpdateWindow, which would return at once otherwise. When the goal is met the
  // window closes, so it isn't redrawn.
  _isCollecting = false;
  if (!hasAll) UpdateWindow();
  // The server may have given all, though its answer got lost.
  if (!isCollected) co_await UntilOrAfter(patience, look);
  if (hasAll || (isCollected && _closesAfterCollect)) Close();
}

void DwCollectionsWindow::OnFindItemPress(const CollectionItem& item) {
  hint->Hide();
  // A find leads out of the window to its slot's quest, if the slot is known. A relic has slot 0
  // and leads to the drawer that brings it, within the window.
  if (item.slotId != 0) {
    Close();
    if (DwSlots::Current().Find(item.slotId)) QuestStartWindowLauncher::ShowQuestStartForItem(item.id);
    return;
  }
  if (const DwCollection* const source = DwCollections::Current().GetSource(item.id))
    ShowDrawer(DwCollectionType::FirstLevel, source->id);
}

void DwCollectionsWindow::ShowDrawer(DwCollectionType tab, int collection) {
  tabs->Select(int(tab));
  // The filter may hide the drawer. Switching it off runs the handler from Fill, which rebuilds
  // _shown, so the place is searched only afterwards. A drawer that is still absent causes no
  // scrolling.
  if (!std::ranges::count(_shown, collection)) toggleActiveControl->SetOn(false);
  const auto place = std::ranges::find(_shown, collection);
  if (place != _shown.end()) scrollableArea->ScrollTo(_rows[size_t(place - _shown.begin())]->Owner(), 0.3);
}

}  // namespace sibling::canal
