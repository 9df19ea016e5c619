/*
 * Tests the HTTP client against a real server that listens on a local port in a thread of its own.
 * Each test sends requests, steps the world until the replies are in, and compares what came with
 * what was expected. With game time on, waits that the server asks for by reply headers pass on
 * the world's clock.
 */
#include <httplib.h>

#include <filesystem>
#include <fstream>

#include "Http.h"
#include "TestWorld.h"

namespace engine {
namespace {

using httplib::Request;
using httplib::Response;

struct HttpTest : testing::Test {
  TestWorld world;
  httplib::Server server;
  // The server must be declared above, for its port is bound while this member is made.
  const std::string address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
  const std::string file = testing::TempDir() + "HttpTest." + std::to_string(getpid());
  std::thread listening;

  HttpTest() {
    // Set anew for each test, since one of them turns it off.
    Http::UseGameTime(true);
    server.set_keep_alive_max_count(1);
    // ManyAreUnderWayAtOnce holds ten requests at the same time, each in a worker; with fewer they
    // would wait forever.
    server.new_task_queue = [] { return new httplib::ThreadPool(10); };
    // The query chooses the header of the reply: ?by=X-Delay&for=3000 sets X-Delay to 3000.
    server.Get("/held", [](const Request& request, Response& reply) {
      if (!request.has_header("X-Game-Time")) return;
      reply.set_header(request.get_param_value("by"), request.get_param_value("for"));
      reply.set_content("held", "text/plain");
    });
    server.Get("/ten",
               [](const Request&, Response& reply) { reply.set_content("0123456789", "text/plain"); });
    server.Get("/moved", [](const Request&, Response& reply) { reply.set_redirect("/ten"); });
    server.Get("/missing", [](const Request&, Response& reply) {
      reply.status = 404;
      reply.set_content("sorry", "text/plain");
    });
  }
  ~HttpTest() {
    // listen_after_bind returns only once the server is stopped, so stopping comes before joining.
    server.stop();
    listening.join();
    std::filesystem::remove(file);
  }
  void SetUp() override {
    listening = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
  }

  // Half seconds add up exactly, which lets a test compare the time passed without a tolerance.
  HttpReply Ask(HttpRequest request) {
    const HttpCall call = Http::Send(std::move(request));
    while (!call.IsDone()) world.Step(0.5);
    return call.Reply();
  }
};

TEST_F(HttpTest, ManyAreUnderWayAtOnce) {
  std::atomic waiting = 0;
  server.Post("/echo", [&](const Request& request, Response& reply) {
    for (++waiting; waiting < 10;) std::this_thread::yield();  // none is answered before all have come
    reply.set_content(request.body + request.get_header_value("Name"), "text/plain");
  });
  std::vector<HttpCall> calls;
  std::vector<std::string> expected, answers;
  for (int i = 0; i < 10; ++i) {
    // The zero byte in front shows that bodies are sent and received by length, not up to the
    // first zero.
    const std::string body{'\0', char('0' + i)};
    expected.push_back(body + "n");
    calls.push_back(Http::Send({.address = address + "/echo", .body = body, .headers = {{"Name", "n"}}},
                               [&](const HttpReply& reply) { answers.push_back(reply.body); }));
  }
  world.Step(0.1);
  std::ranges::sort(answers);
  EXPECT_EQ(answers, expected);
}

TEST_F(HttpTest, EachFailureSaysWhatItIs) {
  // Status 0 means that no usable reply came; a 404 keeps its status and body, and a redirect
  // shows only where it led.
  const struct {
    HttpRequest request;
    int status;
    std::string error, body;
  } cases[] = {
      {{.address = address + "/ten"}, 200, "", "0123456789"},
      {{.address = address + "/moved"}, 200, "", "0123456789"},
      {{.address = address + "/missing"}, 404, "HTTP/1.1 404 Not Found", "sorry"},
      {{.address = address + "/ten", .largestBody = 9}, 0, "Reply is longer than 9 bytes", ""},
      {{.address = address + "/ten", .file = "/missing/file"}, 0, "Cannot write /missing/file", ""},
      {{.address = "http://127.0.0.1:1"}, 0, "Cannot connect to destination host", ""},
      {{.address = "file:///etc/hostname"}, 0, "Protocol \"file\" not supported or disabled in libcurl", ""},
  };
  for (const auto& [request, status, error, body] : cases) {
    const HttpReply reply = Ask(request);
    EXPECT_EQ(reply.status, status) << request.address;
    EXPECT_EQ(reply.error, error) << request.address;
    EXPECT_EQ(reply.body, body) << request.address;
    EXPECT_EQ(reply.IsGood(), error.empty());
  }
}

TEST_F(HttpTest, AFileIsThereWholeOrNotAtAll) {
  const auto read = [this] { return (std::ostringstream() << std::ifstream(file).rdbuf()).str(); };
  EXPECT_EQ(Ask({.address = address + "/ten", .file = file}).body, "");
  EXPECT_EQ(read(), "0123456789");
  // The ten digits from above still lie there when the first request fails, so a failure has to
  // remove an older file as well.
  for (const HttpRequest& request :
       {HttpRequest{.address = address + "/missing", .file = file},
        HttpRequest{.address = address + "/ten", .file = file, .largestBody = 5}}) {
    EXPECT_FALSE(Ask(request).IsGood());
    EXPECT_FALSE(std::filesystem::exists(file)) << request.address;
  }
}

TEST_F(HttpTest, WhatAServerHoldsBackCostsNoRealTime) {
  // A delay of 3000 stays below the limit of 3600 and ends well; one of 3700 is cut at 3600. A
  // dropped connection shows in the first step of 0.5.
  const struct {
    std::string query;
    double seconds;
    std::string error;
  } cases[] = {
      {"?by=X-Delay&for=3000", 3000, ""},
      {"?by=X-Delay&for=3700", 3600, "Request timeout"},
      {"?by=X-Hang&for=1", 3600, "Request timeout"},
      {"?by=X-Drop&for=1", 0.5, "The network connection was lost"},
  };
  for (const auto& [query, seconds, error] : cases) {
    const double start = world.Now().real;
    EXPECT_EQ(Ask({.address = address + "/held" + query, .timeLimit = 3600}).error, error);
    EXPECT_EQ(world.Now().real - start, seconds) << query;
  }
}

TEST_F(HttpTest, ADownloadShowsHowFarItIs) {
  std::atomic goesOn = false;
  server.Get("/slow", [&](const Request&, Response& reply) {
    // The first half goes out at once; the second, at offset 4, waits for the test, so progress
    // stands at 4 / 8.
    reply.set_content_provider(8, "text/plain", [&](size_t offset, size_t, httplib::DataSink& sink) {
      while (offset > 0 && !goesOn) std::this_thread::yield();
      return sink.write("half", 4);
    });
  });
  Http::UseGameTime(false);
  const HttpCall call = Http::Send({.address = address + "/slow"});
  const HttpCall late = Http::Send({.address = address + "/slow", .timeLimit = 60});
  while (call.DownloadedBytes() < 4) world.Step(0);
  EXPECT_EQ(call.Progress(), 0.5);
  // Uses up the limit of the late request, while the other must live on.
  world.Step(60);
  EXPECT_EQ(late.Reply().error, "Request timeout");
  goesOn = true;
  while (!call.IsDone()) world.Step(0);
  EXPECT_EQ(call.Reply().body, "halfhalf");
  EXPECT_EQ(call.Progress(), 1);
}

TEST_F(HttpTest, AnAbortedRequestLetsTasksGoOnAndCallsNobody) {
  std::string log;
  HttpCall call = Http::Send({.address = address + "/ten"}, [&](const HttpReply&) { log += "called "; });
  HttpCall dropped = Http::Send({.address = address + "/ten"}, [&](const HttpReply&) { log += "called "; });
  Tasks tasks;
  // The coroutine gets pointers as parameters, for captures would die with the lambda while it
  // waits.
  tasks.Run(
      [](HttpCall * call, std::string * log) static->Task<> { *log += (co_await *call).error; }(&call, &log));
  call.Abort();
  // Letting go of the handle must keep the callback from running, just as Abort does.
  dropped = {};
  world.Step(0.1);
  EXPECT_EQ(log, "Request aborted");
}

TEST_F(HttpTest, ACallbackMayDropItsRequestAndSendTheNext) {
  std::string log;
  HttpCall call;
  call = Http::Send({.address = address + "/missing"}, [&](const HttpReply& reply) {
    log += std::to_string(reply.status) + " ";
    // This replaces the handle of the request whose callback is running; the error thrown next
    // must reach the world without stopping the new request.
    call = Http::Send({.address = address + "/ten"}, [&](const HttpReply& reply) { log += reply.body; });
    throw std::runtime_error("broke");
  });
  world.Step(0.1);
  world.Step(0.1);
  EXPECT_EQ(log, "404 0123456789");
  EXPECT_EQ(world.TakeErrors(), "broke\n");
}

}  // namespace
}  // namespace engine
