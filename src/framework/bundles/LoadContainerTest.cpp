/*
 * Tests the load containers and the controller with loaders that are finished by hand. The fixture
 * counts how often the outermost loader reports, so a test can tell a missing report from a
 * repeated one. For the controller, a fake animation and a fake view write their calls into one
 * string, which shows the order between the two.
 */
#include <gtest/gtest.h>

#include "LoadContainer.h"
#include "framework/spare/bundles/LoadController.h"
#include "framework/spare/bundles/Loaders.h"

namespace framework {
namespace {

struct LoadContainerTest : testing::Test {
  std::shared_ptr<ManualLoadObject> first = std::make_shared<ManualLoadObject>();
  std::shared_ptr<ManualLoadObject> second = std::make_shared<ManualLoadObject>();
  int loaded = 0;
  engine::Connection connection;

  void Start(ILoader& loader) {
    connection = loader.OnLoaded.Connect([this](ILoader&) { ++loaded; });
    loader.StartLoad();
  }
};

TEST_F(LoadContainerTest, PartsCountByTheirWeight) {
  ParallelLoadContainer container({first, second}, {3, 1});
  Start(container);
  EXPECT_TRUE(first->LoadStarted() && second->LoadStarted());
  first->SetProgress(0.5);
  // (0.5 * 3 + 0 * 1) / 4 = 0.375, which a float holds exactly.
  EXPECT_EQ(container.Progress(), 0.375f);
  second->SetDone();
  EXPECT_EQ(loaded, 0);
  for (const auto& part : {first, second}) part->SetDone();  // the second reports again
  EXPECT_EQ(loaded, 1);
  EXPECT_EQ(container.Progress(), 1);
}

TEST_F(LoadContainerTest, AQueueStartsEachAfterTheOneBefore) {
  const auto wrapper = std::make_shared<WrapperLoader>(false);
  wrapper->SetLoader(first);
  QueueLoadContainer queue({wrapper, second});
  Start(queue);
  EXPECT_TRUE(first->LoadStarted());
  EXPECT_FALSE(second->LoadStarted());
  first->SetDone();
  EXPECT_TRUE(second->LoadStarted());
  EXPECT_EQ(loaded, 0);
  second->SetDone();
  EXPECT_EQ(loaded, 1);
}

// Shared by Fade and View, since separate records would lose the order of calls between them.
std::string seen;
struct Fade : IFadeAnimation {
  void FadeIn() override { seen += "in "; }
  void FadeOut() override { seen += "out "; }
  void Terminate() override { seen += "end "; }
};
struct View : ILoadView {
  void ShowProgress(ILoader&) override { seen += "show "; }
  void Hide() override { seen += "hide "; }
};

TEST_F(LoadContainerTest, AControllerShowsOneLoadingAtATime) {
  const auto fade = std::make_shared<Fade>();
  LoadController controller(fade, std::make_shared<View>());
  controller.StartLoading(first);
  controller.StartLoading(second);
  first->SetDone();
  second->SetDone();
  // The fake animation doesn't end by itself, so the test raises its event.
  fade->OnFadeOut.Fire();
  // Two loaders finish, yet there is a single "out".
  EXPECT_EQ(seen, "show in end hide show in out hide ");
}

}  // namespace
}  // namespace framework
