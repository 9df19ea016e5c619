/*
 * Offers the free-spin options and holds the caller of Show until the player picks one. The pick
 * stays in _choise, and the panel stays active until Close.
 */
#include "IndianaFreeSpinChoose.h"

#include "engine/SceneObject.h"
#include "framework/values/Errors.h"

namespace themes::indiana {

REGISTER(IndianaFreeSpinChoose)

engine::Task<> IndianaFreeSpinChoose::Show(std::vector<IndianaFreeSpinOption> options) {
  if (options.size() != choises.size()) throw framework::FormatError("Bad data.");
  // Forgets the pick of an earlier Show, which would end the wait below at once.
  _choise = -1;
  for (size_t i = 0; i < options.size(); ++i) {
    choises[i].freeSpins->SetText(std::to_string(options[i].spins));
    choises[i].multiplier->SetText("x" + std::to_string(options[i].multiplier));
  }
  Owner().SetActive(true);
  animator->SetTrigger("Open");
  co_await engine::Until([this] { return _choise >= 0; });
  animator->SetTrigger(choises[size_t(_choise)].triggerName);
}

void IndianaFreeSpinChoose::MakeChoise(int index) {
  // The first valid pick stands; later ones are ignored.
  if (_choise < 0 && index >= 0 && size_t(index) < choises.size()) _choise = index;
}

engine::Task<> IndianaFreeSpinChoose::Close() {
  animator->SetTrigger("Close");
  co_await engine::Seconds(closingTime);
  Owner().SetActive(false);
}

}  // namespace themes::indiana
