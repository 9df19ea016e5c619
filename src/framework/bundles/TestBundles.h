/*
 * Sets up bundle tests with a real folder, a server on top of it and a policy that records what it
 * hears. The constructor packs the bundles, writes their descriptions and then creates the server.
 * A test calls Start to create the manager, and may change the files or the policy before that.
 * Bundle and Counts need the manager to have read its manifest.
 */
#pragma once

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <memory>
#include <string>
#include <vector>

#include "AssetBundleManager.h"
#include "backend/Server.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"
#include "engine/platform/Bundle.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/values/Errors.h"

namespace framework {

// Writes down what it hears, and tries again as long as a test wants it to.
class TestPolicy : public IErrorHandlingPolicy {
 public:
  std::vector<std::string> heard;
  // Counts down with each noted failure: 100 allows 99 further tries, and 1 gives up at the first
  // failure.
  int tries = 100;
  // Requests begun but not ended; zero again once each has been answered.
  int underWay = 0;

  void OnBeginRequest(const std::string&) override { ++underWay; }
  void OnEndRequest(const std::string&, const std::string&) override { --underWay; }
  void OnRequestProgress(const std::string&, float) override {}
  float GetSecondsToWaitBeforeNextTry() override { return 3; }
  bool OnBundleDownloadError(const std::string&, const std::string& error) override { return Note(error); }
  bool OnManifestDownloadError(const std::string&, const std::string& error) override { return Note(error); }
  // This failure and the two below bring no error text to note, so fixed words stand for them.
  bool OnManifestFileEmpty(const std::string&) override { return Note("empty"); }
  bool OnManifestParseError(const std::string&, const std::string&, const std::exception_ptr&) override {
    return Note("no JSON");
  }
  bool OnManifestDeserializationError(const std::string&, const std::string&,
                                      const std::exception_ptr&) override {
    return Note("no manifest");
  }
  void OnInitSuccess() override { heard.push_back("ready"); }
  void OnWaitInternetStart() override { heard.push_back("offline"); }
  void OnWaitInternetEnd() override { heard.push_back("online"); }

 private:
  bool Note(const std::string& error) {
    heard.push_back(error);
    return --tries > 0;
  }
};

// A game with its bundles on a server: "lobby" needs "common", and "promos/sale" stands alone.
struct BundlesTest : testing::Test {
  // Members are destroyed from the last to the first, so the manager goes before the policy, the
  // server and the world that it works with.
  engine::TestWorld world;
  // The process number keeps test programs that run at the same time out of each other's folder.
  const std::string folder = testing::TempDir() + "BundlesTest." + std::to_string(getpid());
  std::unique_ptr<backend::Server> server;
  std::shared_ptr<TestPolicy> policy = std::make_shared<TestPolicy>();
  std::unique_ptr<AssetBundleManager> manager;

  BundlesTest() {
    engine::Http::UseGameTime(true);
    Pack("common", {{"templates/coin.json", R"({"name": "coin"})"}});
    Pack("lobby", {{"scenes/lobby.json", R"({"children": [{"name": "tile"}]})"},
                   {"templates/tile.json", R"({"name": "tile"})"}});
    Pack("promos/sale", {{"templates/banner.json", R"({"name": "banner", "AssetBundleRefForGO": {}})"}});
    Write("lobby.json", R"({"directDependencies": ["common"]})");
    Write("promos/sale.json", R"({"meta": {"category": "PromoBundles"}})");
    server = std::make_unique<backend::Server>(backend::Options{.bundles = folder});
  }
  ~BundlesTest() override { std::filesystem::remove_all(folder); }

  void Pack(const std::string& name, engine::TestContent::Files files) {
    // A name such as "promos/sale" needs the folder "promos" first. Write creates no folders, so
    // Pack has to come before it.
    std::filesystem::create_directories(std::filesystem::path(folder + "/" + name).parent_path());
    engine::PackBundle(engine::TestContent(std::move(files)), folder + "/" + name + ".bundle");
  }
  // The stream is a temporary that closes at the end of the statement, so the text is on disk when
  // Write returns.
  void Write(const std::string& file, const std::string& text) { std::ofstream(folder + "/" + file) << text; }

  // The manager asks for the manifest.
  void Start() {
    manager = std::make_unique<AssetBundleManager>(&CoroutineHelper::Instance(), server->Url() + "/android",
                                                   "manifest_v1.json");
    manager->Init(policy);
  }
  // The name must be one that the manifest lists, as there is no bundle to refer to otherwise.
  IAssetBundle& Bundle(const std::string& name) {
    return *AssetBundleManagerExtension::GetBundle(manager.get(), name);
  }
  // One number per bundle in the order of the names: "010" means that common has none, lobby one
  // and promos/sale none. Counts above 9 would blur the places.
  std::string Counts() {
    std::string counts;
    for (const auto& [name, bundle] : *manager->AllBundles()) counts += std::to_string(bundle->RefCount());
    return counts;
  }
};

}  // namespace framework
