#pragma once

#include <string>

#include "ExtraSpinActionsParserAbstract.h"

namespace app {

// A plug-in for one array in a spin's extra data: each element becomes an action.
class ExtraSpinActionsParser : public ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const SpinInfo& info, IExtraSpinActionsContext& context) override;

  DESCRIBE(ExtraSpinActionsParser, (ExtraSpinActionsParserAbstract))

 protected:
  virtual std::string ExtraFieldName() const = 0;
  virtual bool InARow() const = 0;  // or all at once
  virtual std::shared_ptr<IAction> Parse(const framework::JsonObject& data, const SpinInfo& info) = 0;
};

}  // namespace app
