/*
 * Templates with ids are given to a factory, and the tests follow items out of their pools and
 * back. They also check the two ways in which an id can be wrong: unknown, which is logged, and
 * doubled, which throws.
 */
#include "ItemsBaseFactory.h"
#include "engine/TestWorld.h"

namespace ui {
namespace {

using namespace engine;

struct Flower : BaseItemForFactory {
  void BeforeDispose() override { ++disposed; }
  int disposed = 0;
  DESCRIBE(Flower, (BaseItemForFactory))
};
REGISTER(Flower)

struct ItemsBaseFactoryTest : testing::Test {
  TestWorld world;
  SceneObject& scene = world.scenes.Active();

  ItemsBaseFactory::Item AddModel(const std::string& id) {
    SceneObject& model = scene.AddChild("Model " + id);
    // The template itself stays hidden; CreateItem activates what it hands out.
    model.SetActive(false);
    return &model.Add<Flower>([&](Flower& flower) { flower.id = id; });
  }
  ItemsBaseFactory& AddFactory(const std::vector<ItemsBaseFactory::Item>& models) {
    return scene.AddChild("Plants").Add<ItemsBaseFactory>(
        [&](ItemsBaseFactory& factory) { factory.items = models; });
  }
};

TEST_F(ItemsBaseFactoryTest, WhatCameBackIsHandedOutAgain) {
  auto& factory = AddFactory({AddModel("rose"), AddModel("tulip")});
  const auto first = factory.CreateItem("tulip"), second = factory.CreateItem("tulip");
  EXPECT_EQ(first->id, "tulip");
  EXPECT_NE(first, second);
  EXPECT_TRUE(first->Owner().IsActiveInHierarchy());
  factory.DisposeItem(first);
  EXPECT_EQ(dynamic_cast<Flower&>(*first).disposed, 1);
  EXPECT_FALSE(first->Owner().IsActiveInHierarchy());
  // Each id has a pool of its own, so the free tulip is not given out as a rose, but the next
  // request for a tulip gets it.
  EXPECT_NE(factory.CreateItem("rose"), first);
  EXPECT_EQ(factory.CreateItem("tulip"), first);
  EXPECT_TRUE(first->Owner().IsActiveInHierarchy());
}

TEST_F(ItemsBaseFactoryTest, AnUnknownIdIsOnlyAnErrorInTheLog) {
  auto& empty = AddFactory({});
  // No pool has been built yet, so this returns silently, and the one error expected below comes
  // from CreateItem.
  empty.DisposeItem(AddModel("rose"));
  EXPECT_FALSE(empty.GetFirstPrefab());
  EXPECT_FALSE(empty.CreateItem("rose"));
  EXPECT_EQ(world.TakeErrors(), "[Plants]Item not found #rose\n");
}

TEST_F(ItemsBaseFactoryTest, EachLookHasAnIdOfItsOwn) {
  auto& factory = AddFactory({AddModel("rose"), AddModel("rose")});
  // The pools are built at the first request, so the doubled id shows up here and not when the
  // factory is added.
  EXPECT_ANY_THROW(factory.CreateItem("rose"));
}

}  // namespace
}  // namespace ui
