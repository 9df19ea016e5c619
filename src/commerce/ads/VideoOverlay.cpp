/*
 * Runs a video in a coroutine that wakes each frame: signals and the back key set isOver, and
 * until then the loop keeps volume, bar and position up to date.
 */
#include "VideoOverlay.h"

#include "engine/Finally.h"
#include "engine/touch/ProgressBar.h"
#include "engine/touch/Touches.h"
#include "engine/video/VideoAnimation.h"
#include "ui/screen/Overlay.h"
#include "ui/sound/SlotGameAudioMixerController.h"

namespace commerce {

using namespace engine;

Task<VideoEnd> ShowVideoOverlay(VideoView view) {
  VideoEnd end;
  const Ref<SceneObject> overlay = ui::MakeOverlay(view.file.empty() ? "ads/sample" : "ads/video");
  if (!overlay) co_return end;
  // Removes the overlay however the coroutine ends, even if it is destroyed while it waits for a
  // frame.
  const Finally close([overlay] {
    if (overlay) overlay->Destroy();
  });
  const auto video = overlay->Find<VideoAnimation>();
  const auto time = overlay->Find<ProgressBar>();
  video->file = view.file;
  video->length = view.length;
  video->ignoresListener = true;

  bool isOver = false;
  const Connection ended = video->Ended.Connect([&] { isOver = end.isWhole = true; });
  const Connection failed = video->Failed.Connect([&](const std::string& why) {
    World::Current().log.Write(Log::Level::Warning, why);
    isOver = end.hasFailed = true;
  });
  const Connection back = Touches::OnBack([&] {
    // A press that comes too early is still consumed, but leaves isOver as it is.
    isOver = isOver || video->Position() >= view.leaveAfter;
    return true;
  });
  video->Play();
  // If the video's object goes away, the loop ends as well, with end neither whole nor failed.
  while (!isOver && video) {
    if (const auto sound = app::ServiceProvider::audioMixerController.Find())
      video->volume = sound->PlayersVolume();
    end.position = video->Position();
    time->SetValue(end.position / video->length);
    co_await NextFrame();
  }
  co_return end;
}

}  // namespace commerce
