#pragma once

#include <deque>
#include <string>

#include "engine/Task.h"
#include "framework/json/Json.h"

namespace notifications {

// Posts what became of notifications to the notification service, one posting after the other. What can't be
// delivered is logged and dropped. A build for testers only logs what it would post.
class NotificationServiceSender : public engine::Object {
 public:
  void Send(const framework::JsonArray& pack, const std::string& url);

  static engine::Task<> PostDataTo(std::string url, std::string data);

 private:
  struct Posting {
    std::string url, data;
  };
  engine::Task<> SendAll();

  std::deque<Posting> _postings;
  engine::TaskHandle _sending;
  engine::Tasks _tasks;
};

}  // namespace notifications
