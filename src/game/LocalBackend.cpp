#include "LocalBackend.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "engine/platform/Http.h"

namespace game {

using namespace engine;

// The server's program and the bundles that it offers lie beside the game's.
static std::string PathBesideGame(const std::string& name) {
  return std::filesystem::read_symlink("/proc/self/exe").replace_filename(name).string();
}

// Runs it with its output going to the file, and doesn't wait.
static pid_t StartProgram(std::vector<std::string> words, int output) {
  std::vector<char*> arguments;
  for (auto& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_adddup2(&actions, output, STDOUT_FILENO);
  pid_t process = 0;
  const int error = posix_spawn(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  if (error != 0) throw std::system_error(error, std::generic_category(), words[0]);
  return process;
}

static std::string ReadLine(int file) {
  std::string line;
  for (char character; read(file, &character, 1) == 1 && character != '\n';) line += character;
  return line;
}

LocalBackend::LocalBackend(const Options& options)
    : _words{PathBesideGame("backend_server"),
             "--parent",
             std::to_string(getpid()),
             "--state",
             options.folder + "/server.json",
             "--bundles",
             PathBesideGame("bundles"),
             "--project",
             options.project,
             "--open",
             options.scene} {
  if (options.seed) _words.insert(_words.end(), {"--seed", std::to_string(*options.seed)});
  if (options.delay > 0) _words.insert(_words.end(), {"--delay", std::to_string(options.delay)});
  if (options.isTester) _words.push_back("--testers");
  if (options.isPlayed) _words.insert(_words.end(), {"--calendar", "--first-coins", "1000"});
  Start();
  _words.insert(_words.end(), {"--port", _url.substr(_url.rfind(':') + 1)});
  _guard = std::thread([this] { KeepAlive(); });
}

// It tells its address when it can be asked.
void LocalBackend::Start() {
  int ends[2];
  if (pipe2(ends, O_CLOEXEC) != 0) throw std::system_error(errno, std::generic_category(), "pipe");
  _process = StartProgram(_words, ends[1]);
  close(ends[1]);
  _url = ReadLine(ends[0]);
  close(ends[0]);
  if (_url.empty()) {
    waitpid(_process, nullptr, 0);
    throw std::runtime_error("The local server doesn't start");
  }
}

void LocalBackend::Restart() {
  const std::lock_guard lock(_lock);
  if (_process > 0) {
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
  }
  Start();
}

LocalBackend::~LocalBackend() {
  {
    const std::lock_guard lock(_lock);
    _isEnding = true;
    if (_process > 0) kill(_process, SIGTERM);
  }
  _guard.join();
}

void LocalBackend::KeepAlive() {
  const int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
  while (StartAgainOnceDead(nowhere))
    std::this_thread::sleep_for(std::chrono::milliseconds(100));  // one that can't start costs little
  close(nowhere);
}

// False when it was to end. Where none can be started, for want of memory or while it is being built, the
// next round tries again.
bool LocalBackend::StartAgainOnceDead(int output) {
  siginfo_t end;
  const pid_t process = _process;
  if (process > 0) waitid(P_PID, id_t(process), &end, WEXITED | WNOWAIT);  // its number stays taken
  const std::lock_guard lock(_lock);
  if (process != _process) return true;  // it was meant to end
  if (process > 0) waitpid(process, nullptr, 0);
  if (_isEnding) return false;
  if (process > 0) std::fputs("The local server has died and is started again\n", stderr);
  try {
    _process = StartProgram(_words, output);
  } catch (const std::system_error&) {
    _process = 0;
  }
  return true;
}

static Task<> SendSwitch(std::string address, std::string line) {
  const HttpReply reply = co_await Http::Send({.address = address, .body = line});
  if (!reply.IsGood()) throw std::runtime_error(reply.error + " " + reply.body);
}

PlayScript::Word BackendWord(const std::string& url) {
  return [url](PlayScript::Arguments words) {
    std::string line;
    for (const auto& word : words) line += (line.empty() ? "" : " ") + word;
    constexpr std::string_view own = "$SERVER";  // a page that it has itself
    for (size_t at; (at = line.find(own)) != line.npos;) line.replace(at, own.size(), url);
    return SendSwitch(url + "/switch", line);
  };
}

}  // namespace game
