#pragma once

#include <functional>

// Hides how one screen turns into another: a picture of the old one lies over everything while the game
// changes below it, and then fades.
//
//   CrossfadeEffect::StartEffect(0.5, [=] { ShowMap(); });
//
// Between scenes the old one begins the effect, and the new one ends it when it has something to show.
// Whoever begins while one is under way makes use of it: the callbacks run at once.
namespace ui::CrossfadeEffect {

using Callback = std::function<void()>;

void StartEffect(double fadeTime, Callback onBeforeFade, Callback onAfterFade = nullptr);
void BeginEffect(Callback onBeforeFade = nullptr);
void EndEffect(double fadeTime, Callback onAfterFade = nullptr);
bool IsActive();
void LeaveOutPictures();  // from now on: where nobody looks, drawing them takes longer than all else

}  // namespace ui::CrossfadeEffect
