/*
 * Keeps downloaded bundles in a folder, one cache for each World, and deletes those unused for too
 * long or beyond the allowed size. Download shares a transfer that is under way, answers at once
 * from a good stored bundle, or else fetches into an unfinished file, which Keep checks and
 * renames. Open finds bundles by the same name, made by NameOf. The time of a file records its
 * last use, so the order of deletion survives a restart. BundleDownload is a caller's share in a
 * transfer.
 */
#include "BundleCache.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <limits>
#include <optional>
#include <stdexcept>
#include <system_error>
#include <unordered_map>
#include <vector>

#include "Bundle.h"
#include "Files.h"
#include "engine/Checksum.h"
#include "engine/World.h"

namespace engine {

namespace fs = std::filesystem;

// Belongs to all the handles that wait for the same bundle. The cache refers to it only weakly, so
// it goes with the last handle.
struct SharedDownload {
  uint64_t size = 0;  // 0: the server has to tell it
  HttpCall call;
  HttpReply reply;
  bool isDone = false;
};

namespace {

// Limits a download whose size the source doesn't tell.
constexpr uint64_t largestBundle = 1 << 30;
constexpr auto unfinished = ".part";

// The next start finds the files again, also if the server has another address by then.
std::string NameOf(std::string_view address, std::string_view hash) {
  // The query goes first, so that a "://" within it isn't taken for the end of a scheme. Then
  // scheme and host go, and only a path such as /a/b is left, or nothing.
  address = address.substr(0, address.find('?'));
  if (const size_t host = address.find("://"); host != address.npos)
    address.remove_prefix(std::min(address.find('/', host + 3), address.size()));
  // Anything but 32 small hexadecimal digits is replaced by zeros, so a hash can't bring a slash
  // or other odd signs into the file name.
  const bool isHash = hash.size() == 32 && hash.find_first_not_of("0123456789abcdef") == hash.npos;
  return fmt::format("{}-{:016x}", isHash ? hash : std::string(32, '0'), Checksum(address));
}

std::string MakeTemporaryFolder() {
  std::string folder = fs::temp_directory_path() / "bundles.XXXXXX";
  if (!mkdtemp(folder.data())) throw std::runtime_error("No temporary folder can be made");
  return folder;
}

class Cache {
 public:
  Cache() {
    std::error_code missing;
    fs::create_directories(_folder, missing);
    // A folder that can't be read gives an empty loop instead of an exception. Unfinished files
    // are left from a run that ended during a download.
    for (const auto& file : fs::directory_iterator(_folder, missing))
      if (file.path().extension() == unfinished)
        fs::remove(file, missing);
      else
        Add(file.path().filename(), TimeOfFile(file.path()));
  }
  ~Cache() {
    std::error_code error;
    if (_isTemporary) fs::remove_all(_folder, error);
  }

  bool IsReady() const { return fs::is_directory(_folder); }
  bool Contains(const std::string& name) const { return _bundles.contains(name); }
  uint64_t BytesUsed() const { return _bytesUsed; }

  std::unique_ptr<Content> Open(const std::string& name) {
    const auto found = _bundles.find(name);
    if (found == _bundles.end()) return nullptr;
    try {
      auto content = OpenBundle(PathOf(name));
      // The first opening in a run reads every file, so that damage shows here and not in the
      // game. Later openings skip this.
      if (!std::exchange(found->second.isSound, true))
        for (const std::string& path : content->Paths()) content->Read(path);  // an error where it is damaged
      found->second.lastUse = _world.Now().utc;
      SetTimeOfFile(PathOf(name), found->second.lastUse);
      return content;
    } catch (const std::exception& error) {
      // A bundle that fails is deleted, and the empty result lets Download fetch it anew.
      _world.log.Write(Log::Level::Warning, error.what());
      Remove(name);
      return nullptr;
    }
  }

  std::shared_ptr<SharedDownload> Download(const BundleSource& source) {
    const std::string name = NameOf(source.address, source.hash);
    if (auto download = _underWay[name].lock(); download && !download->isDone) return download;
    auto download = std::make_shared<SharedDownload>();
    download->size = source.size;
    _underWay[name] = download;
    // A stored bundle counts as a finished download with status 200, without any request.
    if (Open(name)) {
      download->reply.status = 200;
      download->isDone = true;
      return download;
    }
    // An empty optional is less than any number, so the test holds then too and the reset changes
    // nothing. After a failure at 50 bytes, a download of 60 clears the mark and one of 10 leaves
    // it.
    if (source.size >= lacksRoomFor) lacksRoomFor.reset();
    download->call = Http::Send({.address = source.address,
                                 .file = PathOf(name) + unfinished,
                                 .largestBody = source.size ? source.size : largestBundle,
                                 .md5 = source.md5},
                                [=, this, download = download.get()](HttpReply reply) {
                                  // Keep comes before the reply is stored, since it may add an
                                  // error to it. The download is marked as done before refused is
                                  // raised, so listeners find it finished. A failure with status 0
                                  // raises nothing.
                                  if (reply.IsGood()) Keep(name, download->size, reply.error);
                                  download->reply = std::move(reply);
                                  download->isDone = true;
                                  if (download->reply.IsGood()) return;
                                  if (download->reply.isUnsaved)
                                    lacksRoomFor = download->size;
                                  else if (download->reply.status != 0)
                                    _world.Raise(refused);
                                });
    return download;
  }
  // Ends the transfer for all who share it, unlike BundleDownload::Abort, which gives up one
  // share. The reply is copied by hand so that each holder sees the end.
  void EndDownload(const BundleSource& source) {
    const auto download = _underWay[NameOf(source.address, source.hash)].lock();
    if (!download || download->isDone) return;
    download->call.Abort();
    download->reply = download->call.Reply();
    download->isDone = true;
  }

  std::optional<uint64_t> lacksRoomFor;  // bytes, until a download of so many begins; fewer may still fit
  Event<> refused;

  void SetExpiry(double seconds) {
    _expiry = seconds;
    MakeRoom();
  }
  void SetLargestSize(uint64_t bytes) {
    _largestSize = bytes;
    MakeRoom();
  }
  bool Clear() {
    // Loops over a copy, as Remove erases from the map. What can't be deleted stays listed, and
    // the result is then false.
    for (const auto& [name, bundle] : std::unordered_map(_bundles)) Remove(name);
    return _bundles.empty();
  }

 private:
  struct Bundle {
    uint64_t size = 0;
    double lastUse = 0;    // seconds since 1970
    bool isSound = false;  // as far as is known, until the game ends
  };

  std::string PathOf(const std::string& name) const { return _folder + "/" + name; }

  // Checks the unfinished file before the rename, so that a file under its final name has arrived
  // whole and opens as a bundle. A size of 0 skips the comparison. On an error the file is deleted
  // and the reason goes into the reply.
  void Keep(const std::string& name, uint64_t size, std::string& error) {
    const std::string file = PathOf(name) + unfinished;
    try {
      if (size && fs::file_size(file) != size) throw std::runtime_error("The bundle is cut short");
      OpenBundle(file);
      SetTimeOfFile(file, _world.Now().utc);
      fs::rename(file, PathOf(name));
      Add(name, _world.Now().utc);
      MakeRoom(name);
    } catch (const std::exception& problem) {
      error = problem.what();
      std::error_code missing;
      fs::remove(file, missing);
    }
  }

  void Add(const std::string& name, double lastUse) {
    Bundle& bundle = _bundles[name];
    // Takes off the old size first, which is 0 for a new name: with 100 bytes used, replacing 30
    // by 50 gives 70, then 120. The new entry has to prove itself sound again.
    _bytesUsed -= bundle.size;
    bundle = {fs::file_size(PathOf(name)), lastUse};
    _bytesUsed += bundle.size;
  }
  void Remove(const std::string& name) {
    std::error_code error;
    fs::remove(PathOf(name), error);
    // A file that couldn't be deleted still takes room, so it stays counted.
    if (error) return;
    _bytesUsed -= _bundles[name].size;
    _bundles.erase(name);
  }
  void MakeRoom(std::string_view newest = "") {
    std::vector<std::pair<double, std::string>> byUse;
    for (const auto& [name, bundle] : _bundles)
      if (name != newest) byUse.emplace_back(bundle.lastUse, name);
    std::ranges::sort(byUse);
    // Goes from the longest unused to the latest. With 40, 30 and 50 bytes and a limit of 100,
    // removing the first leaves 80 and the rest stay, unless expired. The newest is spared even if
    // it alone exceeds the limit.
    for (const auto& [lastUse, name] : byUse)
      if (lastUse + _expiry < _world.Now().utc || _bytesUsed > _largestSize) Remove(name);
  }

  // The order of these three matters: each is made from the one before it.
  World& _world = World::Current();
  const bool _isTemporary = _world.folder.empty();
  const std::string _folder = _isTemporary ? MakeTemporaryFolder() : _world.folder + "/bundles";
  std::unordered_map<std::string, Bundle> _bundles;
  std::unordered_map<std::string, std::weak_ptr<SharedDownload>> _underWay;
  uint64_t _bytesUsed = 0;
  double _expiry = std::numeric_limits<double>::infinity();
  uint64_t _largestSize = std::numeric_limits<uint64_t>::max();
};

const PerWorld<Cache> cache;

}  // namespace

bool BundleCache::IsReady() { return cache->IsReady(); }
bool BundleCache::IsCached(std::string_view address, std::string_view hash) {
  return cache->Contains(NameOf(address, hash));
}
BundleDownload BundleCache::Download(const BundleSource& source) {
  return BundleDownload(cache->Download(source));
}
void BundleCache::EndDownload(const BundleSource& source) { cache->EndDownload(source); }
std::unique_ptr<Content> BundleCache::Open(std::string_view address, std::string_view hash) {
  return cache->Open(NameOf(address, hash));
}
void BundleCache::SetExpiry(double secondsSinceLastUse) { cache->SetExpiry(secondsSinceLastUse); }
void BundleCache::SetLargestSize(uint64_t bytes) { cache->SetLargestSize(bytes); }
bool BundleCache::IsDiskFull() { return cache->lacksRoomFor.has_value(); }
uint64_t BundleCache::BytesUsed() { return cache->BytesUsed(); }
bool BundleCache::Clear() { return cache->Clear(); }
Event<>& BundleCache::OnRefused() { return cache->refused; }

BundleDownload& BundleDownload::operator=(BundleDownload&& other) noexcept {
  Abort();
  _share = std::move(other._share);
  return *this;
}

void BundleDownload::Abort() {
  if (_share) _share->reset();
}

// A share that was given up counts as done, so nobody waits for it.
bool BundleDownload::IsDone(const Share& share) { return !share || share->isDone; }
bool BundleDownload::IsDone() const { return !_share || IsDone(*_share); }

const HttpReply& BundleDownload::Reply() const {
  static const HttpReply aborted{.error = "Request aborted"};
  return _share && *_share ? (*_share)->reply : aborted;
}
double BundleDownload::Progress() const {
  if (!_share || !*_share) return 0;
  // A finished download is 1 when good and 0 when it failed. Before that, 25 of 100 bytes give
  // 0.25; without a known size the call makes its own estimate.
  if (IsDone()) return Reply().IsGood();
  const uint64_t size = (*_share)->size;
  return size ? std::min(1.0, double(DownloadedBytes()) / double(size)) : (*_share)->call.Progress();
}
uint64_t BundleDownload::DownloadedBytes() const {
  return _share && *_share ? (*_share)->call.DownloadedBytes() : 0;
}

}  // namespace engine
