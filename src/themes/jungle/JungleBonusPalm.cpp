/*
 * Shows one palm through animator triggers and sounds. SetData clears the lock for a new game;
 * afterwards the bonus game sets and releases it around each throw, and neither Shake nor
 * DropCoconut looks at it.
 */
#include "JungleBonusPalm.h"

#include "engine/SceneObject.h"
#include "engine/picture/TextMesh.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::jungle {

REGISTER(JungleBonusPalm)

void JungleBonusPalm::SetData(const std::vector<int64_t>& multipliers) {
  locked = false;
  for (size_t i = 0; i < coconuts.size(); ++i) {
    engine::SceneObject& coconut = coconuts[i]->Owner();
    // With three coconuts and two multipliers the third is hidden, and one hidden by an earlier
    // game comes back when it has a value again.
    coconut.SetActive(i < multipliers.size());
    if (i < multipliers.size())
      coconut.Find<engine::TextMesh>(engine::SceneObject::Among::All)
          ->SetText("x" + std::to_string(multipliers[i]));
  }
}

void JungleBonusPalm::Shake() {
  ui::AudioPlayer::PlayOneShot(hitSound);
  animator->SetTrigger("PalmClick");
}

engine::Vector3 JungleBonusPalm::DropCoconut(int coconut) {
  const auto& falling = coconuts.at(size_t(coconut));
  ui::AudioPlayer::PlayOneShot(fallSound);
  falling->SetTrigger("Fall");
  return falling->Owner().transform.WorldPosition();
}

}  // namespace themes::jungle
