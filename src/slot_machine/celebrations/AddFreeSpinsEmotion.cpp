/*
 * Shows how many free spins were added and then sends the number to the counter. TryShowEmotion
 * stores the counter and fills in the texts before the base class starts the show; OnAnimationEnd
 * starts the flight as a coroutine of its own.
 */
#include "AddFreeSpinsEmotion.h"

#include "engine/motion/Tween.h"
#include "framework/texts/LocaleExtension.h"

namespace slot_machine {

REGISTER(AddFreeSpinsEmotion)

void AddFreeSpinsEmotion::OnCreate() { _startPosition = flyObject->transform.Position(); }

std::shared_ptr<app::IAction> AddFreeSpinsEmotion::TryShowEmotion(int added,
                                                                  engine::Ref<engine::SceneObject> counter) {
  _counter = std::move(counter);
  number->SetText("+" + std::to_string(added));
  if (title)
    title->SetText(framework::LocaleExtension::GetText(framework::Locale::CurrentLocale(),
                                                       "celebration_added_free_spins", added));
  // An earlier flight has left the object at its counter, so each show begins by putting it back.
  flyObject->transform.SetPosition(_startPosition);
  return NoDataEmotion::TryShowEmotion();
}

void AddFreeSpinsEmotion::OnAnimationEnd() {
  NoDataEmotion::OnAnimationEnd();
  if (_counter) Run(Fly());
}

engine::Task<> AddFreeSpinsEmotion::Fly() {
  co_await engine::Seconds(numberFlyAnimDelay);
  // Asked again, since TryShowEmotion may have stored a null counter during the delay.
  if (!_counter) co_return;
  engine::Vector3 to = _counter->transform.WorldPosition();
  to.z = flyObject->transform.WorldPosition().z;  // in front of the slot all the way
  co_await engine::Tween::Move(*flyObject, to, numberFlyAnimLength, engine::Tween::Space::World);
}

}  // namespace slot_machine
