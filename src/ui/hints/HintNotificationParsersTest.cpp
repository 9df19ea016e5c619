/*
 * Checks which hints a new level brings and in what order they show. Level data goes as JSON
 * through ParseLevelUp, the action it returns is played, and the hints then take their turns in
 * HintsManager. Each writes its owner's name to the log.
 */
#include "DescriptionHint.h"
#include "HintNotificationParsers.h"
#include "engine/TestWorld.h"

namespace ui {
namespace {

using namespace engine;

TEST(HintNotificationParsersTest, ANewLevelExplainsWhatItBrings) {
  TestWorld world;
  std::string log;
  struct TestHint : MiniSlotHint {
    std::string* log = nullptr;
    // It only logs and doesn't play the popup, so it doesn't keep the next hint waiting.
    void ShowHint() override { *log += Owner().name + " "; }
  };
  // The pointer is never read; its type alone tells which parser to add.
  const auto add = [&]<class Parser>(Parser*, const std::string& name) {
    SceneObject& object = world.scenes.Active().AddChild(name);
    TestHint& hint = object.Add<TestHint>();
    hint.log = &log;
    return Ref<Parser>(&object.Add<Parser>([&](Parser& parser) { parser.hint = &hint; }));
  };
  const auto slot = add((NextSlotHintNotificationParser*)nullptr, "slot");
  slot->icon = &slot->Owner().Add<SpriteRenderer>();
  slot->descriptionLabel = &slot->Owner().AddChild("Text").Add<TextMesh>();
  HintNotificationParsers parsers;
  parsers.parsers = {nullptr, slot, add((CollectionsOpenHintNotificationParser*)nullptr, "cards")};

  struct Nothing : app::INotificationsContainer {
    framework::JsonArray Notifications() const override { return {}; }
  } none;
  const auto shown = [&](const char* level) {
    auto data = std::make_shared<app::LevelUpData>();
    data->rawData = framework::JsonObject(level);
    const auto action = parsers.ParseLevelUp({data, nullptr, none});
    action->Play();
    while (action->InProgress()) world.Step(0.1);
    // The action only asks for the hints. They get their turns in later frames, so the world has
    // to run on.
    world.Pass(0.3);
    return std::exchange(log, "");
  };
  // Both wait with the same priority, and a new one is put in before its equals, so cards
  // overtakes slot.
  EXPECT_EQ(shown(R"({"nextSlot":{"slot":"Aqua","deltaLevel":3},"collection":{"deltaLevel":0}})"),
            "cards slot ")
      << "of equal hints the last comes first";
  EXPECT_TRUE(slot->descriptionLabel->Text().contains("next_slot_hint"));
  EXPECT_EQ(shown(R"({"collection":{"deltaLevel":2}})"), "") << "not yet";
  EXPECT_EQ(shown("{}"), "");
}

}  // namespace
}  // namespace ui
