/*
 * Sends requests to a server on this machine and checks replies, errors, files, time limits and
 * callbacks. Game time is on unless a test turns it off, so a step of the world first waits for
 * the answers, and hours of delay pass in moments. Handlers run beside the test on other threads,
 * so the values they share with it and change are atomic. Routes are added before the server
 * starts.
 */
#include <filesystem>
#include <fstream>

#include "Http.h"
#include "TestServer.h"
#include "engine/TestWorld.h"

namespace engine {
namespace {

using httplib::Request;
using httplib::Response;

struct HttpTest : testing::Test {
  TestWorld world;
  TestServer server;
  const std::string address = server.address;
  const std::string file = testing::TempDir() + "HttpTest." + std::to_string(getpid());

  HttpTest() {
    Http::UseGameTime(true);
    // The query names the header to send back: "?by=X-Delay&for=3000" gives "X-Delay: 3000". A
    // request that doesn't announce game time gets an empty reply, and the tests of delays then
    // fail.
    server.Get("/held", [](const Request& request, Response& reply) {
      if (!request.has_header("X-Game-Time")) return;
      reply.set_header(request.get_param_value("by"), request.get_param_value("for"));
      reply.set_content("held", "text/plain");
    });
    server.Get("/ten",
               [](const Request&, Response& reply) { reply.set_content("0123456789", "text/plain"); });
    const auto move = [](const Request&, Response& reply) { reply.set_redirect("/ten"); };
    server.Get("/moved", move);
    server.Post("/moved", move);
    server.Get("/missing", [](const Request&, Response& reply) {
      reply.status = 404;
      reply.set_content("sorry", "text/plain");
    });
  }
  ~HttpTest() { std::filesystem::remove(file); }

  // Starts the server on first use, so that a test can add routes before. The clock moves in half
  // seconds, so an answer that isn't held back is seen after 0.5.
  HttpReply Ask(HttpRequest request) {
    if (!server.is_running()) server.Start();
    const HttpCall call = Http::Send(std::move(request));
    while (!call.IsDone()) world.Step(0.5);
    return call.Reply();
  }
};

TEST_F(HttpTest, ManyAreUnderWayAtOnce) {
  // The handlers count themselves in and spin until there are ten. If requests went out one after
  // another, this test would never end.
  std::atomic waiting = 0;
  server.Post("/echo", [&](const Request& request, Response& reply) {
    for (++waiting; waiting < 10;) std::this_thread::yield();  // none is answered before all have come
    reply.set_content(request.body + request.get_header_value("Name"), "text/plain");
  });
  server.Start();
  std::vector<HttpCall> calls;
  std::vector<std::string> expected, answers;
  for (int i = 0; i < 10; ++i) {
    // The leading zero byte shows that bodies go by their length and not up to a terminator.
    const std::string body{'\0', char('0' + i)};
    expected.push_back(body + "n");
    calls.push_back(Http::Send({.address = address + "/echo", .body = body, .headers = {{"Name", "n"}}},
                               [&](const HttpReply& reply) { answers.push_back(reply.body); }));
  }
  world.Step(0.1);
  // Answers may come in any order, while the expected ones were built in rising order.
  std::ranges::sort(answers);
  EXPECT_EQ(answers, expected);
}

TEST_F(HttpTest, TellsWhereARedirectLed) {
  // The server sends no such header. The transfer adds it from the address it ended at.
  EXPECT_EQ(Ask({.address = address + "/moved"}).headers.at("content-location"), address + "/ten");
}

TEST_F(HttpTest, EachFailureSaysWhatItIs) {
  std::filesystem::create_symlink("/dev/full", file);  // a disk without room
  // A refusal after the answer came keeps its status, so a reply of ten bytes against a limit of
  // nine still says 200. Trouble before or instead of an answer gives 0, also for a file that
  // can't be opened, as nothing is sent then. The right md5 stands in capitals, which must not
  // matter, and the wrong one differs in its last digit. A POST isn't led on, so its 302 is an
  // error.
  const struct {
    HttpRequest request;
    int status;
    std::string error, body;
  } cases[] = {
      {{.address = address + "/ten"}, 200, "", "0123456789"},
      {{.address = address + "/moved"}, 200, "", "0123456789"},
      {{.address = address + "/moved", .body = "a command"}, 302, "HTTP/1.1 302 Found", ""},
      {{.address = address + "/missing"}, 404, "HTTP/1.1 404 Not Found", "sorry"},
      {{.address = address + "/ten", .largestBody = 9}, 200, "Reply is longer than 9 bytes", ""},
      {{.address = address + "/ten", .md5 = "781E5E245D69B566979B86E28D23F2C7"}, 200, "", "0123456789"},
      {{.address = address + "/ten", .md5 = "781e5e245d69b566979b86e28d23f2c8"},
       200,
       "The reply is damaged",
       ""},
      {{.address = address + "/ten", .file = "/missing/file"}, 0, "Cannot write /missing/file", ""},
      {{.address = address + "/ten", .file = file}, 200, "Cannot write " + file, ""},
      {{.address = address + "/held?by=X-Drop&for=1"}, 0, "The network connection was lost", ""},
      {{.address = "http://127.0.0.1:1"}, 0, "Cannot connect to destination host", ""},
  };
  for (const auto& [request, status, error, body] : cases) {
    const HttpReply reply = Ask(request);
    EXPECT_EQ(reply.status, status) << request.address;
    EXPECT_EQ(reply.error, error) << request.address;
    EXPECT_EQ(reply.body, body) << request.address;
    EXPECT_EQ(reply.IsGood(), error.empty());
  }
}

TEST_F(HttpTest, ReadsNoFiles) {
  const HttpReply reply = Ask({.address = "file:///etc/hostname"});
  EXPECT_TRUE(reply.error.starts_with("Protocol \"file\" ")) << reply.error;  // each version has its own end
  EXPECT_EQ(reply.body, "");
}

TEST_F(HttpTest, OnlyOtherMachinesAreAskedThroughAProxy) {
  // A request to a proxy names the whole address, so the test server finds it as the path of this
  // route.
  server.Get("http://elsewhere.test/ten",
             [](const Request&, Response& reply) { reply.set_content("through the proxy", "text/plain"); });
  setenv("http_proxy", address.c_str(), 1);
  const std::string elsewhere = Ask({.address = "http://elsewhere.test/ten"}).body;
  // Nobody listens at this proxy, so an answer proves that it was passed by.
  setenv("http_proxy", "http://127.0.0.1:1", 1);
  const std::string here = Ask({.address = address + "/ten"}).body;
  unsetenv("http_proxy");
  EXPECT_EQ(elsewhere, "through the proxy");
  EXPECT_EQ(here, "0123456789");
}

TEST_F(HttpTest, AFileIsThereWholeOrNotAtAll) {
  const auto read = [this] { return (std::ostringstream() << std::ifstream(file).rdbuf()).str(); };
  EXPECT_EQ(Ask({.address = address + "/ten", .file = file}).body, "");
  EXPECT_EQ(read(), "0123456789");
  // The good file of the first request is still there when these start. A failed request leaves no
  // file at that path, not even the older one.
  for (const HttpRequest& request :
       {HttpRequest{.address = address + "/missing", .file = file},
        HttpRequest{.address = address + "/ten", .file = file, .largestBody = 5}}) {
    EXPECT_FALSE(Ask(request).IsGood());
    EXPECT_FALSE(std::filesystem::exists(file)) << request.address;
  }
}

TEST_F(HttpTest, ADownloadSurvivesTheLossOfItsFolder) {
  server.Start();
  std::filesystem::create_directory(file);
  HttpCall call = Http::Send({.address = address + "/ten", .file = file + "/part"});
  std::filesystem::remove_all(file);
  std::ofstream(file) << "in its place";
  // Dropping the call tries to remove "part" below what is now a plain file. That error has to be
  // swallowed, since a throw out of the noexcept assignment would end the program.
  call = {};
  EXPECT_TRUE(std::filesystem::is_regular_file(file));
}

TEST_F(HttpTest, WhatAServerHoldsBackCostsNoRealTime) {
  // A delay of 3000 seconds fits into the limit of 3600, but one of 3700 is cut off at 3600. A
  // reply that hangs has only the limit to end it, and a dropped one fails at the first step.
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
  const auto goesOn = std::make_shared<std::atomic<bool>>(false);  // the server still asks after this test
  server.Get("/slow", [=](const Request&, Response& reply) {
    // The reply is announced as 8 bytes. The first half goes out at offset 0; at offset 4 the
    // server waits for the test's word.
    reply.set_content_provider(8, "text/plain", [=](size_t offset, size_t, httplib::DataSink& sink) {
      while (offset > 0 && !*goesOn) std::this_thread::yield();
      return sink.write("half", 4);
    });
  });
  server.Start();
  // With game time on, a step would wait for the whole reply, which the server holds until the
  // test lets it go on.
  Http::UseGameTime(false);
  const HttpCall call = Http::Send({.address = address + "/slow"});
  const HttpCall late = Http::Send({.address = address + "/slow", .timeLimit = 60});
  while (call.DownloadedBytes() < 4) world.Step(0);
  EXPECT_EQ(call.Progress(), 0.5);
  // The clock has stood still so far, so this step reaches the limit of the second request
  // exactly. The first one has no limit and goes on.
  world.Step(60);
  EXPECT_EQ(late.Reply().error, "Request timeout");
  *goesOn = true;
  while (!call.IsDone()) world.Step(0);
  EXPECT_EQ(call.Reply().body, "halfhalf");
  EXPECT_EQ(call.Progress(), 1);
}

TEST_F(HttpTest, ATaskWaitsForItsReply) {
  server.Start();
  std::string body;
  Tasks tasks;
  // The task gets what it needs as parameters, which live in the coroutine itself. Captures would
  // lie in the lambda, which is gone before the reply comes.
  tasks.Run([](std::string address, std::string * body) static->Task<> {
    const HttpReply reply = co_await Http::Send({.address = address + "/ten"});
    *body = reply.body;
  }(address, &body));
  world.Step(0.1);
  EXPECT_EQ(body, "0123456789");
}

TEST_F(HttpTest, AnAbortedRequestLetsTasksGoOnAndCallsNobody) {
  server.Start();
  std::string log;
  HttpCall call = Http::Send({.address = address + "/ten"}, [&](const HttpReply&) { log += "called "; });
  HttpCall dropped = Http::Send({.address = address + "/ten"}, [&](const HttpReply&) { log += "called "; });
  Tasks tasks;
  tasks.Run(
      [](HttpCall * call, std::string * log) static->Task<> { *log += (co_await *call).error; }(&call, &log));
  call.Abort();
  dropped = {};
  HttpCall neighbour;
  // Both requests are answered in the same frame, and the first one's callback aborts the second
  // before its turn. Its callback must then stay silent.
  const HttpCall first =
      Http::Send({.address = address + "/ten"}, [&](const HttpReply&) { neighbour.Abort(); });
  neighbour = Http::Send({.address = address + "/ten"}, [&](const HttpReply&) { log += "called "; });
  world.Step(0.1);  // both are answered
  EXPECT_EQ(log, "Request aborted");
}

TEST_F(HttpTest, ACallbackMayDropItsRequestAndSendTheNext) {
  server.Start();
  std::string log;
  HttpCall call;
  call = Http::Send({.address = address + "/missing"}, [&](const HttpReply& reply) {
    log += std::to_string(reply.status) + " ";
    // This replaces the call from within its own callback, so the running transfer must be kept
    // alive by others than the call. The new request waits for the next frame, hence the two steps
    // below.
    call = Http::Send({.address = address + "/ten"}, [&](const HttpReply& reply) { log += reply.body; });
    // An error in a callback is caught and reported, and the game goes on.
    throw std::runtime_error("broke");
  });
  world.Step(0.1);
  world.Step(0.1);
  EXPECT_EQ(log, "404 0123456789");
  EXPECT_EQ(world.TakeErrors(), "broke\n");
}

}  // namespace
}  // namespace engine
