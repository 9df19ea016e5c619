/*
 * Gives the jars, floors and host of the bonus room their looks. A step read from the server's
 * JSON is turned into an icon and a text, which OpenJar shows in the picked jar and ShowMissed in
 * the others. CloseFloor then plays the way out before the floor is hidden.
 */
#include "ChinaBonusFloors.h"

#include <algorithm>

#include "framework/texts/Locale.h"
#include "framework/values/Errors.h"

namespace themes::china {

REGISTER(ChinaContainersBonusContainer)
REGISTER(ChinaBonusFloor)
REGISTER(ChinaBonusFloorsController)

using slot_machine::ContainerContent;

// The type is matched in lower case, so "ALL" and "Multiplier" are accepted too. An unknown name
// throws instead of passing as the default, money.
void ChinaBonusStep::OnRead(const framework::JsonObject& reply) {
  const std::string name = reply.GetString("type");
  const auto found = framework::EnumUtils::TryGetValueByLowerCaseString<EChinaBonusStepType>(name);
  if (!found) throw framework::ArgumentError("wrong bonus item type: " + name);
  type = *found;
}

std::string ChinaBonusStep::Text() const {
  using enum EChinaBonusStepType;
  // An amount of 5 reads "5" as money and "x5" as a multiplier; the other two types have no number
  // and take a localized word.
  if (type == money) return std::to_string(amount);
  if (type == multiplier) return "x" + std::to_string(amount);
  return framework::Locale::GetText(type == all ? "china_all" : "collect");
}

void ChinaContainersBonusContainer::CloseContainer() {
  ContainersBonusContainer::CloseContainer();
  animator->SetTrigger("reset");
}

ContainerContent ChinaBonusFloorsController::ContentOf(const ChinaBonusStep& step) const {
  const auto info = std::ranges::find(iconsInfo, step.type, &ChinaBonusIconInfo::type);
  // A type without an entry in iconsInfo gives empty content, not an error.
  if (info == iconsInfo.end()) return {};
  return {info->icon, step.Text()};
}

engine::TaskHandle ChinaBonusFloorsController::OpenJar(int jar, const ChinaBonusStep& step) {
  // The cast lets floors of another class, or without a creature, pass with only the host's
  // emotion.
  if (const auto* floor = dynamic_cast<const ChinaBonusFloor*>(&CurrentFloor());
      floor && floor->creatureAnimator)
    floor->creatureAnimator->SetTrigger("creatureEmotion");
  characterAnimator->SetTrigger("characterEmotion");
  return OpenContainer(jar, ContentOf(step));
}

engine::TaskHandle ChinaBonusFloorsController::ShowMissed(int openedJar,
                                                          const std::vector<ChinaBonusStep>& missed,
                                                          double stepDelay) {
  std::vector<ContainerContent> contents;
  for (const auto& step : missed) contents.push_back(ContentOf(step));
  return ShowContainerContent({openedJar}, std::move(contents), stepDelay);
}

engine::Task<> ChinaBonusFloorsController::CloseFloor() {
  for (const auto& jar : CurrentFloor().containers) jar->OnCloseFloor();
  characterAnimator->SetTrigger("change");
  // The floor stays active during this wait; hidden sooner, it would cut off the jars' "out"
  // animation.
  co_await engine::Seconds(characterOutAnimLength);
  CurrentFloor().Owner().SetActive(false);
}

}  // namespace themes::china
