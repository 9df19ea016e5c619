#pragma once

#include <gtest/gtest.h>

#include "CommandReply.h"
#include "TestConnection.h"
#include "engine/TestWorld.h"

namespace app {

// Sends commands that the test answers, and keeps what their callbacks get.
struct CommandsTest : testing::Test {
  engine::TestWorld world;
  TestConnection connection;
  std::string log, error;

  auto Note(std::string word) {
    return [this, word](const auto&...) { log += word + " "; };
  }
  template <class T>
  auto Keep(T& place) {
    return [&place](const T& value) { place = value; };
  }
  CommandReply::OnError OnError() {
    return [this](const std::string& text) { error = text; };
  }
  std::string ArgsAsText() const { return connection.calls.back().args.ToString(); }
};

}  // namespace app
