/*
 * Joins two sources of content into one, where a file of the own source hides the common file of
 * the same path. Reading asks the own source first; listing merges the paths of both.
 */
#include "ContentOver.h"

#include <algorithm>

namespace engine {

namespace {

class ContentOver : public Content {
 public:
  ContentOver(std::unique_ptr<Content> common, std::unique_ptr<Content> own)
      : _common(std::move(common)), _own(std::move(own)) {}

  std::optional<std::string> Read(std::string_view path) const override {
    constexpr std::string_view hidden = "common/";
    const bool isHidden = path.starts_with(hidden);
    if (isHidden) path.remove_prefix(hidden.size());
    auto text = _own->Read(path);
    // The prefix opens just what is hidden: if the own content lacks the file, there is nothing
    // here, even if the common content has it.
    if (isHidden) return text ? _common->Read(path) : std::nullopt;
    return text ? text : _common->Read(path);
  }
  std::vector<std::string> Paths() const override {
    std::vector<std::string> paths = _common->Paths();
    std::ranges::copy(_own->Paths(), std::back_inserter(paths));
    // unique drops equal neighbours only, so the paths must be sorted first.
    std::ranges::sort(paths);
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
  }

 private:
  const std::unique_ptr<Content> _common, _own;
};

}  // namespace

std::unique_ptr<Content> PutOver(std::unique_ptr<Content> common, std::unique_ptr<Content> own) {
  return std::make_unique<ContentOver>(std::move(common), std::move(own));
}

}  // namespace engine
