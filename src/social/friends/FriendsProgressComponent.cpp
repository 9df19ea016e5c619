/*
 * Spreads reward steps along a bar and fills two bars on the same scale. PlaceOnFriendsBar turns a
 * number of friends into a share of the bar's length. ShowData uses it for the steps and for both
 * fills, so a fill and a step with the same number of friends meet at the same place. Calling
 * ShowData again replaces the earlier steps.
 */
#include "FriendsProgressComponent.h"

#include <algorithm>

#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace social {

REGISTER(FriendsProgressComponent)

using namespace engine;

float PlaceOnFriendsBar(int friends, const std::vector<FriendsRewardStep>& steps, float offset) {
  if (steps.empty()) return 0;
  const auto [least, most] = std::ranges::minmax(steps, {}, &FriendsRewardStep::friends);
  // Steps for 1, 3 and 5 friends with an offset of 0.2 run from 0.2 to 0.8, so 2 friends stand at
  // 0.2 + 1/4 * 0.6 = 0.35.
  const float last = 1 - offset, first = least.friends < most.friends ? offset : last;
  if (friends <= least.friends)
    return least.friends > 0 ? first * float(friends) / float(least.friends) : first;
  // The divisor is at least 1 because a single step, or equal ones, would otherwise divide by
  // zero.
  const float beyond = float(friends - least.friends) / float(std::max(1, most.friends - least.friends));
  return std::min(first + beyond * (last - first), 1.f);
}

void FriendsProgressComponent::ShowData(const FriendsConfig& config) {
  for (const auto& step : std::exchange(_steps, {})) step->Destroy();
  const float length = Owner().Get<SpriteRenderer>()->size.x, offset = firstRewardStepOffset / length;
  const auto& locale = framework::Locale::CurrentLocale();
  for (const FriendsRewardStep& reward : config.rewards) {
    Toggle& step = SceneObject::Clone(*rewardStep, Owner());
    const bool isLast = &reward == &config.rewards.back();
    const float place = PlaceOnFriendsBar(reward.friends, config.rewards, offset);
    step.Owner().SetActive(true);
    // Places count from the left end and positions from the middle, so 0.5 becomes x = 0.
    step.Owner().transform.SetPosition(Vector3((place - 0.5f) * length, 0, -0.2f));
    step.SetOn(reward.reward == config.reward);  // the one that pays
    step.Owner().FindChild("Label")->Get<TextMesh>()->SetText(std::to_string(reward.friends) +
                                                              (isLast ? "+" : ""));
    step.Owner().FindChild("Reward")->Get<TextMesh>()->SetText(
        framework::LocaleExtension::GetNumberToTextWithLetters(locale, reward.reward));
    _steps.emplace_back(&step.Owner());
  }
  const auto fill = [&](ProgressBar& bar, size_t friends) {
    bar.SetValue(PlaceOnFriendsBar(int(friends), config.rewards, offset));
  };
  fill(*activeFriendsProgress, size_t(config.activeFriends));
  fill(*notActiveFriendsProgress, size_t(config.activeFriends) + config.inactiveFriends.size());
}

}  // namespace social
