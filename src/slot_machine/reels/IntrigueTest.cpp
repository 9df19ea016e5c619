/*
 * Runs whole spins of a test machine in which reels 3 and 4 are marked to stop late. The first
 * test checks the effect over those reels, the sounds of the icons that cause the suspense and the
 * error for a row that does not exist. The second checks that the music and the suspense sound
 * fall silent when the scene is destroyed amid a spin. Both step the world's clock in small pieces
 * and look at the state after each.
 */
#include <gmock/gmock.h>

#include "engine/TestWorld.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/TestMachine.h"
#include "slot_machine/sound/AudioPlayerDefaultWrapper.h"
#include "slot_machine/sound/AudioSettings.h"
#include "slot_machine/sound/TestSounds.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {
namespace {

TEST(IntrigueTest, ReelsThatStopLateKeepThePlayerInSuspense) {
  engine::TestWorld world;
  const auto notes = NoteSounds();
  engine::AudioClip first{"first", std::vector<int16_t>(4410)}, second{"second", std::vector<int16_t>(4410)};

  auto& machine = TestMachine::Make(world);
  auto& reels = *machine.CurrentReels();
  reels.spinDuration = 0.2f;
  reels.intrugueTime = 1;
  auto& model = world.Root().AddChild("model");
  model.Add<IntrigueFX>().particleSystems = {&model.Add<engine::Particles>()};
  auto& effects = reels.Owner().Add<IntrigueFXManager>([&](IntrigueFXManager& added) {
    added.fxPrefab = model.Get<IntrigueFX>();
    for (const auto& reel : reels.reels) added.reelsFXRoots.push_back(&reel->Owner());
  });
  reels.intrigueFXManager = &effects;
  auto& icons = reels.Owner().Add<IntrigueIconsAnimation>();
  icons.slotMachine = &machine;
  // Two clips for three reels that each bring one more icon: the third has to repeat the second
  // clip.
  icons.scatterIntrigueIconsSounds = {&first, &second};
  reels.intrigueIconsAnimation = &icons;
  // Before the world has passed any time the manager refuses even a valid reel, with another error
  // than the one for a wrong number below. The order of these checks matters.
  EXPECT_THROW(effects.Play(0), framework::InvalidOperationError);
  world.Pass(1);
  EXPECT_THROW(effects.Play(5), framework::ArgumentError);
  EXPECT_THROW(effects.Stop(-1), framework::ArgumentError);

  // The second round proves that counts and effects start afresh with each spin.
  for (int spinNumber = 0; spinNumber < 2; ++spinNumber) {
    const auto spin = machine.Server().MakeSpin({1, 200, 3});
    spin->intrigueReels = {3, 4};
    // Row 9 lies outside the window. It must be logged as an error without spoiling the sounds of
    // the other icons.
    spin->intrigueIcons = {{0, 1}, {1, 1}, {2, 1}, {2, 9}, {3, 0}};
    machine.Write().spins = {spin};
    machine.GetUI().TryStartSpin(false);
    std::string played;  // over which reel the effect plays
    for (const double end = world.Now().game + 8; world.Now().game < end; world.Step(0.05))
      for (int reel = 0; reel < 5; ++reel) {
        const auto particles = reels.GetReel(reel).Owner().Find<engine::Particles>();
        const auto number = std::to_string(reel);
        // Adds a reel only when it differs from the last one noted, so many steps over reel 3 and
        // then reel 4 shrink to "34".
        if (particles && particles->IsPlaying() && !played.ends_with(number)) played += number;
      }
    EXPECT_THAT(played, testing::AllOf(testing::StartsWith("3"), testing::EndsWith("4")));
    // Emptying the notes here lets the next round compare its own sounds alone.
    EXPECT_EQ(std::exchange(*notes, ""), "first second second ");
    EXPECT_THAT(world.TakeErrors(), testing::HasSubstr("No icon covers the row 9"));
  }
}

TEST(IntrigueTest, WhoeverLeavesAmidASpinHearsItNoMore) {
  engine::TestWorld world;
  auto& player = ui::AudioPlayer::Create({});
  engine::AudioClip tune{"tune", std::vector<int16_t>(4410)};
  auto& settings = world.Root().AddChild("settings").Add<AudioSettings>();
  settings.spin.sounds = {&tune};
  // A looped clip cannot run out by itself, so the silence at the end must come from the scene's
  // destruction.
  settings.spin.looped = true;
  settings.intrigueShort = settings.intrigueLong = settings.spin;
  const auto sounds = std::make_shared<AudioPlayerDefaultWrapper>();
  sounds->SetSettings(&settings);

  auto& machine = TestMachine::Make(world);
  world.Pass(1);
  machine.CurrentReels()->SetAudioPlayer(sounds);
  const auto spin = machine.Server().MakeSpin({1, 200, 3});
  spin->intrigueReels = {3, 4};
  machine.Write().spins = {spin};
  machine.GetUI().TryStartSpin(false);
  sounds->PlayStartSpin(false);
  const auto isHeard = [&] {
    return std::pair(player.IsPlaying(ui::Channels::Music), player.IsPlaying(ui::Channels::Intrigue));
  };
  // Gives up after 8 seconds of game time, so a missing sound fails the check below and does not
  // hang the test.
  for (const double end = world.Now().game + 8; !isHeard().second && world.Now().game < end;) world.Step(0.1);
  EXPECT_EQ(isHeard(), std::pair(true, true));
  world.scenes.Active().Destroy();
  world.Pass(1);
  EXPECT_EQ(isHeard(), std::pair(false, false));
}

}  // namespace
}  // namespace slot_machine
