#include "LocalBackend.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <stdexcept>
#include <vector>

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

LocalBackend::LocalBackend(const std::string& stateFile, std::optional<uint64_t> seed) {
  std::vector<std::string> words{
      PathBesideGame("backend_server"), "--end-with-parent", "--state", stateFile, "--bundles",
      PathBesideGame("bundles")};
  if (seed) words.insert(words.end(), {"--seed", std::to_string(*seed)});
  int ends[2];
  if (pipe2(ends, O_CLOEXEC) != 0) throw std::system_error(errno, std::generic_category(), "pipe");
  _process = StartProgram(std::move(words), ends[1]);
  close(ends[1]);
  _url = ReadLine(ends[0]);
  close(ends[0]);
  if (_url.empty()) throw std::runtime_error("The local server doesn't start");
}

LocalBackend::~LocalBackend() {
  if (_process == 0) return;
  kill(_process, SIGTERM);
  waitpid(_process, nullptr, 0);
}

static Task<> SendSwitch(std::string address, std::string line) {
  const HttpReply reply = co_await Http::Send({.address = address, .body = line});
  if (!reply.IsGood()) throw std::runtime_error(reply.error + " " + reply.body);
}

PlayScript::Word BackendWord(const std::string& url) {
  return [address = url + "/switch"](PlayScript::Arguments words) {
    std::string line;
    for (const auto& word : words) line += (line.empty() ? "" : " ") + word;
    return SendSwitch(address, line);
  };
}

}  // namespace game
