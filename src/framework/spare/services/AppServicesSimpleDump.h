#pragma once

#include "framework/services/App.h"

namespace framework {

// The groups of the service container as a text for people to read.
class AppServicesSimpleDump : public IAppServicesDump {
 public:
  void AppendGroup() override;
  void AppendService(const std::string& name, bool async, const std::type_info* typeOfInstance,
                     const std::vector<std::string>& dependencies) override;
  const std::string& ToString() const { return _text; }

 private:
  std::string _text = "//serviceName [A|sync]|[S|ync] (TypeOfInstance)[: dependency[,dependency...]]\n";
  int _groupCount = 0;
};

}  // namespace framework
