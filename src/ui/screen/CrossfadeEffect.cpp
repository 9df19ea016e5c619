/*
 * Hides a change of the screen behind a picture of it that then fades. BeginEffect starts the
 * covering, which runs onBeforeFade once the cover is up; EndEffect starts the fade, which waits
 * for the covering first, so it may be called right after BeginEffect. One effect runs at a time
 * in each world, and calls made meanwhile join it.
 */
#include "CrossfadeEffect.h"

#include <utility>
#include <vector>

#include "CrossfadeEffectObject.h"
#include "Overlay.h"
#include "app/services/GameConstants.h"
#include "engine/World.h"
#include "engine/picture/ScreenCapture.h"
#include "framework/frame/CoroutineHelper.h"

namespace ui {

using namespace engine;
using framework::CoroutineHelper;

namespace {

struct CrossfadeState {
  Ref<CrossfadeEffectObject> cover;  // made once
  bool isActive = false;
  bool isClear = false;  // instead of a picture
  TaskHandle covering, fading;
  std::vector<CrossfadeEffect::Callback> onAfterFade;
};

}  // namespace

static const PerWorld<CrossfadeState> state;

static Task<> ShowCover() {
  // Read before the wait, as another scene may be active afterwards.
  const bool tellsOfLoading = app::GameConstants::IsLoadingScene(World::Current().scenes.Active().name);
  co_await EndOfFrame();
  const auto picture =
      state->isClear ? std::make_shared<Texture>(1, 1, Texture::Pixels(1)) : DrawScreen(World::Current());
  if (!state->cover)
    if (const auto overlay = MakeOverlay("CrossfadeEffect"))
      state->cover = overlay->Get<CrossfadeEffectObject>();
  if (!state->cover) co_return;
  state->cover->Show(picture);
  if (tellsOfLoading) state->cover->TurnOnOffLoading(false);
}

// Without a picture the screen changes all the same.
static Task<> Cover(CrossfadeEffect::Callback onBeforeFade) {
  co_await CoroutineHelper::Start(ShowCover());
  Fire(onBeforeFade);
}

static Task<> Fade(double seconds) {
  co_await state->covering;
  // The change has made this frame a long one, and the fade would miss its beginning.
  co_await NextFrame();
  co_await EndOfFrame();
  if (state->cover) co_await state->cover->Fade(seconds);
  // Cleared before the callbacks, so that one of them can begin a new effect. The list is emptied
  // first as well, and what they add belongs to that new effect.
  state->isActive = false;
  state->fading = {};
  for (const auto& call : std::exchange(state->onAfterFade, {})) World::Current().Guard([&] { Fire(call); });
}

// Holds for later effects of this world too, as nothing turns it back.
void CrossfadeEffect::LeaveOutPictures() { state->isClear = true; }

void CrossfadeEffect::StartEffect(double fadeTime, Callback onBeforeFade, Callback onAfterFade) {
  // Asked before BeginEffect, which makes it active. Within another's effect both callbacks run at
  // once, and the fade is left to whoever began it.
  const bool isOwn = !IsActive();
  BeginEffect(std::move(onBeforeFade));
  if (isOwn)
    EndEffect(fadeTime, std::move(onAfterFade));
  else
    Fire(onAfterFade);
}

void CrossfadeEffect::BeginEffect(Callback onBeforeFade) {
  if (std::exchange(state->isActive, true)) return Fire(onBeforeFade);
  state->covering = CoroutineHelper::Start(Cover(std::move(onBeforeFade)));
}

void CrossfadeEffect::EndEffect(double fadeTime, Callback onAfterFade) {
  if (!IsActive()) return Fire(onAfterFade);
  state->onAfterFade.push_back(std::move(onAfterFade));
  // A second call during a fade only adds its callback; its own fadeTime has no effect.
  if (!state->fading.IsRunning()) state->fading = CoroutineHelper::Start(Fade(fadeTime));
}

bool CrossfadeEffect::IsActive() { return state->isActive; }

}  // namespace ui
