/*
 * Runs a reel's turn without spinning it: chosen icons leave, the visual is reset, and the icons
 * in place after that are lifted to where they came from and fall back down. Process holds the
 * order: the first two provider steps with the wait for Stop between them, the meeting with the
 * other reels, the third step, then the falls. The visual's isMoveEnable is off until the falls
 * are over.
 */
#include "DisposeItemsAndFillGapsAnimationBuilder.h"

#include <algorithm>

#include "app/slot/ActionExtension.h"
#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

using engine::Ref;
using engine::Task;
using engine::Vector3;
using namespace app::ActionExtension;

class DisposeItemsAndFillGapsAnimationBuilder::Animation : public app::StoppableAction {
 public:
  Animation(DisposeAnimationParameters parameters, std::vector<int> disposed, IReelWindowVisual& visual)
      : StoppableAction(parameters.component),
        _parameters(std::move(parameters)),
        _disposed(std::move(disposed)),
        _visual(&visual) {}
  void Stop() override { _stopRequested = true; }

 private:
  using Provider = IDisposeIconAnimationProvider;

  Task<> Process() override {
    _visual->isMoveEnable = false;
    co_await MakeReady();
    if (_parameters.synchronization) co_await WaitForCompletion(_parameters.synchronization);
    ui::AudioPlayer::PlayOneShot(_parameters.burstSound);
    co_await PlayAndWaitForCompletion(CreateAnimation(&Provider::GetDisposeAnimation));

    // The thinner is in force for this one Reset only.
    _visual->reelThinner = _parameters.reelThinner;
    _visual->Reset();
    _visual->reelThinner = nullptr;
    co_await FillGaps();
    _visual->isMoveEnable = true;
    CompleteAction();
  }

  // The other reels wait for this one, but not when it fails.
  Task<> MakeReady() {
    const auto& synchronization = _parameters.synchronization;
    PlaySafe(synchronization);
    // A guard rather than a last line, as an exception from one of the steps would skip that.
    const engine::Finally leave([&] {
      if (synchronization) synchronization->Stop();
    });
    co_await PlayAndWaitForCompletion(CreateAnimation(&Provider::GetDisappearAnimation));
    co_await engine::Until([this] { return _stopRequested; });
    co_await PlayAndWaitForCompletion(CreateAnimation(&Provider::GetAnimationBeforeDispose));
  }

  // Of all icons that go.
  std::shared_ptr<app::IAction> CreateAnimation(decltype(&Provider::GetDisposeAnimation) get) {
    auto all = std::make_shared<app::SpinAnimationAtOnce>();
    for (const int row : _disposed) {
      const auto item = _visual->GetItem(0, row);
      if (auto animation = _parameters.animationProvider
                               ? (*_parameters.animationProvider.*get)(*_visual, row, item)
                               : nullptr)
        all->Add(std::move(animation));
      else if (get == &Provider::GetDisposeAnimation)
        all->Add(std::make_shared<app::AnonymousAction>([item] { item->GameObject().SetActive(false); }));
    }
    return all;
  }

  // The icons that are left lie on the others; new ones come from above the window. The lowest lands first.
  Task<> FillGaps() {
    std::vector<int> sources;
    // Rows above the window are negative. With 3 rows and row 1 disposed, sources is {-1, 0, 2}:
    // row 2 stays, and the icons now in rows 1 and 0 each fall by one.
    for (int row = -int(_disposed.size()); row < _visual->GetWindow(0).WindowSize(); ++row)
      if (!std::ranges::count(_disposed, row)) sources.push_back(row);
    std::vector<engine::Tween> falls;
    Ref<app::IReelItem> last;
    for (int row = int(sources.size()) - 1; row >= 0; --row) {
      const auto item = _visual->GetItem(0, row);
      // Going upwards, the rows of a tall icon follow each other, so comparing with the last one
      // is enough to move it once.
      const bool isSame = item == last;  // the icon is several rows high
      last = item;
      // The number counts falling icons, not rows, so an icon that stays adds no delay.
      if (sources[size_t(row)] != row && !isSame)
        falls.push_back(Fall(*item, sources[size_t(row)] - row, int(falls.size())));
    }
    co_await engine::Seconds(0.1);
    for (size_t i = 0; i < falls.size(); ++i) ui::AudioPlayer::PlayReelStop();
    for (const auto& fall : falls) co_await fall;
  }

  engine::Tween Fall(app::IReelItem& item, int rows, int number) {
    engine::SceneObject& object = item.GameObject();
    const auto& layout = _visual->GetWindow(0).Layout();
    // The resting place is read before the icon is lifted. A source above its target gives
    // negative rows, such as 0 - 1 = -1.
    const Vector3 to = object.transform.Position();
    object.transform.Move(Vector3(layout.CalcLocalPosition(rows) - layout.CalcLocalPosition(0)));
    return engine::Tween::Move(object, to,
                               _parameters.duration + _parameters.delayBetweenItems * float(number))
        .SetEase(_parameters.curve);
  }

  DisposeAnimationParameters _parameters;
  std::vector<int> _disposed;
  Ref<IReelWindowVisual> _visual;
  bool _stopRequested = false;
};

std::shared_ptr<app::IStoppableAction> DisposeItemsAndFillGapsAnimationBuilder::Create(
    IReelWindowVisual& window, int, IReelSpinAnimationState&) {
  // Both are copied, so one builder can make several actions and need not outlive them.
  return std::make_shared<Animation>(_parameters, _allIconsToDispose, window);
}

}  // namespace slot_machine
