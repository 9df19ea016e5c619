/*
 * Tries the bundle cache against a local server that sends the same packed bundle for every path
 * and counts its requests. Tests mostly get bundles through Load, which starts a download, moves
 * the world on by a second and compares the reply with what the cache then holds. Restart makes a
 * new world over the same folder, so a bundle that is still cached afterwards was found on the
 * disk. Some tests also cut or plant files in the cache's own folder.
 */
#include <openssl/evp.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Bundle.h"
#include "BundleCache.h"
#include "Files.h"
#include "TestServer.h"
#include "engine/TestWorld.h"

namespace engine {
namespace {

struct BundleCacheTest : testing::Test {
  const std::string folder = testing::TempDir() + "BundleCacheTest." + std::to_string(getpid());
  const std::string hash = "0123456789abcdef0123456789abcdef";
  std::string packed;
  TestServer server;
  // Atomic, as httplib answers on threads of its own.
  std::atomic<int> requests = 0;
  std::unique_ptr<TestWorld> world;

  BundleCacheTest() {
    std::filesystem::create_directories(folder + "/content");
    std::ofstream(folder + "/content/a.txt") << "content";
    PackBundle(*OpenFolder(folder + "/content"), folder + "/packed");
    packed = ReadFile(folder + "/packed");
    // It reads packed anew for each request, so a test that changes packed changes what the server
    // sends.
    server.Get("/.*", [this](const httplib::Request&, httplib::Response& reply) {
      ++requests;
      reply.set_content(packed, "application/zip");
    });
    server.Start();
    Restart();
  }
  ~BundleCacheTest() { std::filesystem::remove_all(folder); }

  // The time is taken before the old world goes, and that one goes before the new one is made, so
  // the two never overlap. The first world starts at 1e9.
  void Restart() {
    const double utc = world ? world->Now().utc : 1e9;
    world.reset();
    world = std::make_unique<TestWorld>();
    world->folder = folder;
    world->SetUtc(utc);
    Http::UseGameTime(true);
  }
  std::string Load(const BundleSource& source) {
    const BundleDownload download = BundleCache::Download(source);
    world->Step(1);
    EXPECT_TRUE(download.IsDone());
    EXPECT_EQ(BundleCache::IsCached(source.address, source.hash), download.Reply().IsGood());
    return download.Reply().error;
  }
};

TEST_F(BundleCacheTest, ABundleIsDownloadedOnce) {
  EXPECT_EQ(Load({server.address + "/lobby?uid=1", hash}), "");
  Restart();
  // Only path and hash count: neither another server nor another query leads to a second request.
  const std::string elsewhere = "https://other.test";
  EXPECT_EQ(Load({elsewhere + "/lobby?uid=2", hash}), "");
  EXPECT_EQ(BundleCache::Open(server.address + "/lobby", hash)->Read("a.txt"), "content");
  EXPECT_EQ(requests, 1);
  EXPECT_EQ(BundleCache::BytesUsed(), packed.size());
  EXPECT_FALSE(BundleCache::IsCached(server.address + "/lobby", ""));
  EXPECT_FALSE(BundleCache::IsCached(elsewhere, hash));
  EXPECT_FALSE(BundleCache::IsCached(server.address + "/other", hash));
  EXPECT_TRUE(BundleCache::Clear());
  EXPECT_FALSE(BundleCache::Open(server.address + "/lobby", hash));
}

TEST_F(BundleCacheTest, WhatIsNotAsItShouldBeStaysOut) {
  EXPECT_EQ(Load({server.address, hash, packed.size() + 1}), "The bundle is cut short");
  EXPECT_EQ(Load({server.address, hash, packed.size(), hash}), "The reply is damaged");
  // Neither size nor MD5 is given now, so the content itself must give it away.
  packed = "Please log in";
  EXPECT_NE(Load({server.address, hash}), "");
  std::ofstream(folder + "/bundles/cut short.part") << "by the end of the game";
  Restart();
  EXPECT_EQ(BundleCache::BytesUsed(), 0);
  EXPECT_TRUE(std::filesystem::is_empty(folder + "/bundles"));
}

TEST_F(BundleCacheTest, AFullDiskIsNotTheServersFault) {
  EXPECT_EQ(Load({server.address, hash}), "");
  const std::string file = std::filesystem::directory_iterator(folder + "/bundles")->path();
  EXPECT_TRUE(BundleCache::Clear());
  // Writes to /dev/full fail for want of room. This link sends only the one bundle there, while
  // others still reach the real disk.
  std::filesystem::create_symlink("/dev/full", file + ".part");
  bool isRefused = false;
  const Connection refused = BundleCache::OnRefused().Connect([&] { isRefused = true; });
  const BundleSource bundle{server.address, hash, packed.size()};
  EXPECT_TRUE(Load(bundle).starts_with("Cannot write"));
  EXPECT_TRUE(BundleCache::IsDiskFull() && !isRefused);
  EXPECT_EQ(Load({server.address + "/small", hash}), "");
  EXPECT_TRUE(BundleCache::IsDiskFull());
  // Starting it takes back the full disk at once, which loading the small bundle, given without a
  // size, did not.
  BundleDownload next = BundleCache::Download(bundle);
  EXPECT_FALSE(BundleCache::IsDiskFull()) << "this one may find room, or no answer";
  next.Abort();
  EXPECT_NE(Load({server.address, hash, packed.size() + 1}), "");
  EXPECT_TRUE(!BundleCache::IsDiskFull() && isRefused);
}

TEST_F(BundleCacheTest, WhatTheDiskDamagedIsDownloadedAgain) {
  EXPECT_EQ(Load({server.address, hash}), "");
  for (const auto& file : std::filesystem::directory_iterator(folder + "/bundles"))
    std::filesystem::resize_file(file, 50);
  Restart();
  EXPECT_EQ(Load({server.address, hash}), "");
  EXPECT_EQ(BundleCache::Open(server.address, hash)->Read("a.txt"), "content");
}

TEST_F(BundleCacheTest, WhoeverWantsTheSameBundleSharesTheDownload) {
  BundleDownload first = BundleCache::Download({server.address, hash});
  BundleDownload second = BundleCache::Download({server.address, hash});
  // The second still wants it, so the one request goes on.
  first.Abort();
  world->Step(1);
  EXPECT_FALSE(first.Reply().IsGood());
  EXPECT_TRUE(second.Reply().IsGood());
  EXPECT_EQ(requests, 1);
  EXPECT_TRUE(BundleCache::Clear());
  // Once its bundle is deleted, a finished download must not be shared any more, so this starts a
  // new one.
  const BundleDownload again = BundleCache::Download({server.address, hash});
  EXPECT_FALSE(again.IsDone()) << "that one is over";
  world->Step(1);
  EXPECT_TRUE(BundleCache::IsCached(server.address, hash));
  EXPECT_TRUE(BundleCache::Clear());
  second = BundleCache::Download({server.address, hash});
  // Nobody else shares it, so nothing gets into the cache even after a second.
  second.Abort();
  world->Step(1);
  EXPECT_FALSE(BundleCache::IsCached(server.address, hash));
}

TEST_F(BundleCacheTest, TheOnesUsedLongestAgoGoFirst) {
  const auto cached = [this] {
    std::string names;
    for (const std::string name : {"a", "b", "c"})
      if (BundleCache::IsCached(server.address + "/" + name, hash)) names += name;
    return names;
  };
  for (const std::string name : {"a", "b"}) Load({server.address + "/" + name, hash});
  // The use of a is now 100 seconds later than that of b, though a was downloaded first. With room
  // for two, c pushes out b.
  world->Step(100);
  BundleCache::Open(server.address + "/a", hash);
  BundleCache::SetLargestSize(packed.size() * 2);
  Load({server.address + "/c", hash});
  EXPECT_EQ(cached(), "ac");
  // A lower limit takes effect at once and empties the cache here, yet a bundle loaded under it
  // stays.
  BundleCache::SetLargestSize(1);
  EXPECT_EQ(cached(), "");
  Load({server.address + "/b", hash});
  EXPECT_EQ(cached(), "b") << "the newest stays even if it is too large";
  BundleCache::SetLargestSize(packed.size());
  // Downloaded more than 1000 seconds ago but used just now, b outlasts an expiry of 500, even
  // across the restart. After 501 more seconds it is gone.
  world->Step(1000);
  BundleCache::Open(server.address + "/b", hash);
  Restart();
  BundleCache::SetExpiry(500);
  EXPECT_EQ(cached(), "b") << "its use counts, not its age";
  world->Step(501);
  BundleCache::SetExpiry(500);
  EXPECT_EQ(cached(), "");
}

}  // namespace
}  // namespace engine
