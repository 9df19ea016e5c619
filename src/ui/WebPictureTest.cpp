/*
 * Runs WebPicture in a test world with a camera against a test server, and checks what is shown
 * and how often the server is asked. Each test sets its routes, starts the server, adds pictures
 * and lets game time pass so that their tasks can go on. Where sharing or sight matters, the count
 * of requests is the proof.
 */
#include <gtest/gtest.h>

#include "WebPicture.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "engine/platform/Http.h"
#include "engine/platform/TestServer.h"

namespace ui {
namespace {

using namespace engine;

TEST(WebPictureTest, APictureFitsItsRoomAndWithoutOneTheObjectShowsItsOwn) {
  TestServer server;
  server.Get("/wide.png",
             [](const auto&, auto& response) { response.set_content(Texture(40, 10).ToPng(), "image/png"); });
  server.Start();
  TestWorld world;
  world.Root().AddChild("camera").Add<Camera>();
  Http::UseGameTime(true);
  Sprite own(std::make_shared<Texture>(10, 10));
  SceneObject& object = world.scenes.Active().AddChild("Picture");
  auto& view = object.Add<SpriteRenderer>([&](SpriteRenderer& added) { added.sprite = &own; });
  auto& picture = object.Add<WebPicture>([](WebPicture& added) { added.room = {2, 2}; });

  picture.SetAddress(server.address + "/wide.png");
  EXPECT_EQ(view.sprite, &own);
  // Hiding ends the wait that SetAddress began, so the picture can only come through OnEnable.
  object.SetActive(false);
  world.Pass(1);
  object.SetActive(true);
  world.Pass(1);
  EXPECT_NE(view.sprite, &own);
  // 40 by 10 in a room of 2 by 2: the width takes all 2, and the height becomes 2 * 10 / 40 = 0.5.
  EXPECT_EQ(view.size, Vector2(2, 0.5f));
  // A failed request and an empty address both leave what SetAddress put back: the own sprite, and
  // the size the view had when OnCreate read it.
  for (const std::string& address : {server.address + "/none.png", std::string()}) {
    picture.SetAddress(address);
    world.Pass(1);
    EXPECT_EQ(view.sprite, &own);
    EXPECT_EQ(view.size, Vector2());
  }
}

TEST(WebPictureTest, AllWhoShowOnePictureShareItsDownload) {
  TestServer server;
  // Atomic, since the server may answer on another thread.
  std::atomic<int> count = 0;
  server.Get("/.*", [&](const auto& request, auto& response) {
    ++count;
    if (request.path == "/face.png") response.set_content(Texture(4, 4).ToPng(), "image/png");
  });
  server.Start();
  TestWorld world;
  world.Root().AddChild("camera").Add<Camera>();
  Http::UseGameTime(true);
  const auto show = [&](const std::string& path) {
    SceneObject& object = world.scenes.Active().AddChild("Picture");
    object.Add<SpriteRenderer>();
    object.Add<WebPicture>().SetAddress(server.address + path);
  };
  show("/face.png");
  show("/face.png");
  world.Pass(1);
  // This one comes when the download is done, the two before it shared one that had just begun.
  show("/face.png");
  world.Pass(1);
  EXPECT_EQ(count, 1);
  show("/none.png");
  world.Pass(1);
  show("/none.png");
  world.Pass(1);
  // One request for the face and two for the missing picture, whose failed entry is dropped when
  // it is asked for again.
  EXPECT_EQ(count, 3) << "a failure isn't kept";
  world.TakeErrors();
}

TEST(WebPictureTest, ALongListAsksForWhatIsInSight) {
  TestServer server;
  std::atomic<int> count = 0;
  server.Get("/.*", [&](const auto&, auto& response) {
    ++count;
    response.set_content(Texture(4, 4).ToPng(), "image/png");
  });
  server.Start();
  TestWorld world;
  world.Root().AddChild("camera").Add<Camera>();  // sees 10 units
  Http::UseGameTime(true);
  SceneObject& list = world.scenes.Active().AddChild("List");
  for (int i = 0; i < 100; ++i) {
    SceneObject& row = list.AddChild("Row");
    // Rows lie at 0.5, -0.5, -1.5 and so on, half a unit off the edge of the area that counts as
    // near.
    row.transform.SetPosition(Vector2{0, 0.5f - float(i)});
    row.Add<SpriteRenderer>();
    row.Add<WebPicture>().SetAddress(server.address + "/" + std::to_string(i));
  }
  world.Pass(1);
  // Near reaches from -10 to 10. Row 10 lies at -9.5 and is asked for, row 11 at -10.5 isn't,
  // which makes 11.
  EXPECT_EQ(count, 11);
  list.transform.SetPosition(Vector2{0, 5});
  world.Pass(1);
  // Five units higher, row 15 lies at -9.5, so rows 11 to 15 are added. The first 11 aren't asked
  // for again.
  EXPECT_EQ(count, 16);
}

}  // namespace
}  // namespace ui
