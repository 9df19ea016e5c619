/*
 * Parses a comma-separated table into its languages and rows, taking characters off the front of
 * one decoded string. That string has to outlive the reader, which holds a mere view of it.
 * Malformed input is not rejected: an unclosed quote, for example, runs to the end of the table.
 */
#include "LocaleFile.h"

#include "framework/device/FileHelper.h"

namespace framework {

namespace {

// Takes a table apart from its front.
class CellReader {
 public:
  explicit CellReader(std::string_view table) : _rest(table) {}

  bool AtEnd() const { return _rest.empty(); }

  std::vector<std::string> ReadRow() {
    // There is at least one cell, even on a blank line, so the caller may take the front one.
    std::vector<std::string> cells{ReadCell()};
    while (Skip(',')) cells.push_back(ReadCell());
    Skip('\r');
    Skip('\n');
    return cells;
  }

 private:
  bool Skip(char expected) {
    if (!_rest.starts_with(expected)) return false;
    _rest.remove_prefix(1);
    return true;
  }
  std::string_view Take(size_t length) {
    const std::string_view taken = _rest.substr(0, length);
    _rest.remove_prefix(taken.size());
    return taken;
  }
  std::string ReadCell() {
    std::string cell;
    if (Skip('"')) cell = ReadQuoted();
    // What follows a closing quote joins the cell: "Hi" there, with the quotes, gives Hi there.
    return cell.append(Take(_rest.find_first_of(",\r\n")));
  }
  // A doubled quote stands for one. A line break within a text is always "\n".
  std::string ReadQuoted() {
    std::string text;
    while (!AtEnd()) {
      text += Take(_rest.find_first_of("\"\r"));
      if (Skip('\r')) {
        Skip('\n');
        text += '\n';
      } else if (Skip('"')) {
        // A second quote right behind the first is part of the text; otherwise the quoted part
        // ends here.
        if (!Skip('"')) break;
        text += '"';
      }
    }
    return text;
  }

  std::string_view _rest;
};

}  // namespace

LocaleFile::LocaleFile(std::string_view table) {
  const std::string text = FileHelper::Decode(table);
  CellReader reader(text);
  const auto readRow = [&] {
    std::vector<std::string> cells = reader.ReadRow();
    std::string key = std::move(cells.front());
    cells.erase(cells.begin());
    return Row{std::move(key), std::move(cells)};
  };
  // The first cell, the heading of the keys, is dropped with the row's key.
  locales = readRow().texts;
  while (!reader.AtEnd())
    if (Row row = readRow(); !row.key.empty()) rows.push_back(std::move(row));
}

}  // namespace framework
