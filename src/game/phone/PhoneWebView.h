#pragma once

#include "app/services/IWebView.h"
#include "engine/Task.h"

namespace game {

// The phone's view of web pages: their plain text, and a button for each link.
class PhoneWebView : public app::IWebView {
 public:
  bool Show(const std::string& address) override;
  void Hide() override;

 private:
  static engine::Task<> Browse(std::string address);

  engine::TaskHandle _browsing;
  engine::Tasks _tasks;
};

}  // namespace game
