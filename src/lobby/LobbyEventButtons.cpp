#include "LobbyEventButtons.h"

#include <algorithm>

#include "engine/World.h"
#include "framework/bundles/AssetBundleRefForGO.h"
#include "framework/log/Log.h"

namespace lobby {

REGISTER(LobbyEventButtonsViewController)
REGISTER(LobbyJourneyButtonsViewController)

using namespace engine;
using framework::Log::Error;
using framework::Log::Trace;

Ref<SceneObject> LobbyEventButtonsViewController::FindBtn(const std::string& id) const {
  const auto found = std::ranges::find(_activeBtns, id, &Btn::id);
  return found == _activeBtns.end() ? nullptr : found->object;
}

SceneObject& LobbyEventButtonsViewController::ShowEventBtn(const std::string& id, const SceneObject& prefab) {
  if (const auto shown = FindBtn(id)) {
    Error("[LobbyEventButtonsViewController]Event button with id " + id + " is already instantiated");
    return *shown;
  }
  SceneObject& btn = prefab.Clone(*btnsRoot);
  btn.SetActive(true);
  AddBtn(id, btn);
  return btn;
}

void LobbyEventButtonsViewController::AddBtn(const std::string& id, SceneObject& instance) {
  instance.transform.SetPosition(hidenPosition);
  _activeBtns.push_back({id, &instance});
}

void LobbyEventButtonsViewController::HideEventBtn(const std::string& id) {
  const auto btn = FindBtn(id);
  if (!btn) return;
  if (btn == _current) StopTurn();
  std::erase_if(_activeBtns, [&](const Btn& one) { return one.id == id; });
  btn->Destroy();
}

void LobbyEventButtonsViewController::StopTurn() {
  _turn.Stop();
  if (_current) Tween::KillAll(*_current);
  if (_current) _current->transform.SetPosition(hidenPosition);
  _current = nullptr;
  _isStaying = false;
}

void LobbyEventButtonsViewController::ShowBtnAndPause(const std::string& id) {
  Trace("[LobbyEventButtonsViewController]ShowBtnAndPause " + id);
  const auto btn = FindBtn(id);
  if (!btn) return Error("[LobbyEventButtonsViewController]Event button with id " + id + " is not found");
  _inProgress = false;
  StopTurn();
  _current = btn;
  _isStaying = true;
  btn->transform.SetPosition(shownPosition);
  _next = size_t(std::ranges::find(_activeBtns, id, &Btn::id) - _activeBtns.begin()) + 1;
}

void LobbyEventButtonsViewController::OnUpdate() {
  if (!_inProgress || _activeBtns.empty()) return;
  if (_activeBtns.size() == 1) {
    if (_isStaying) return;
    _turn.Stop();
    _current = _activeBtns[0].object;
    _isStaying = true;
    SlideIn(*_current);
  } else if (_isStaying) {
    _isStaying = false;
    ++_next;
    _turn = Run(Leave(_current));
  } else if (!_turn.IsRunning()) {
    if (_next >= _activeBtns.size()) _next = 0;
    _current = _activeBtns[_next++].object;
    _turn = Run(TakeTurn(_current));
  }
}

Tween LobbyEventButtonsViewController::SlideIn(SceneObject& btn) const {
  Tween::KillAll(btn);
  return Tween::Move(btn, shownPosition, innerTime).SetEase(openCurve);
}

Tween LobbyEventButtonsViewController::SlideOut(SceneObject& btn) const {
  Tween::KillAll(btn);
  return Tween::Move(btn, hidenPosition, outerTime).SetEase(closeCurve);
}

Task<> LobbyEventButtonsViewController::TakeTurn(Ref<SceneObject> btn) {
  co_await SlideIn(*btn);
  co_await Seconds(showTime);
  co_await SlideOut(*btn);
}

Task<> LobbyEventButtonsViewController::Leave(Ref<SceneObject> btn) { co_await SlideOut(*btn); }

void LobbyJourneyButtonsViewController::ShowBanner(const std::string& id, const std::string& path,
                                                   std::function<void(SceneObject&)> onInstantiate) {
  if (const auto shown = FindBtn(id)) return onInstantiate(*shown);
  auto& holder = _holders[id];
  if (!holder) {
    holder = &btnsRoot->AddChild(id);
    holder->Add<framework::AssetBundleRefForGO>();
  }
  const auto hang = [this, id, onInstantiate = std::move(onInstantiate)](SceneObject& banner) {
    if (const auto hiding = banner.Get<ICanSetOnHide>()) hiding->SetOnHide([this, id] { HideEventBtn(id); });
    AddBtn(id, banner);
    UpdateScrollLimit();
    onInstantiate(banner);
  };
  holder->Get<framework::AssetBundleRefForGO>()->InstantiateCustomPrefab(path, IfAlive(this, hang));
}

void LobbyJourneyButtonsViewController::HideEventBtn(const std::string& id) {
  LobbyEventButtonsViewController::HideEventBtn(id);
  if (const auto& holder = _holders[id]) holder->Destroy();
  _holders.erase(id);
  UpdateScrollLimit();
}

}  // namespace lobby
