// The base of all kinds of lists: lines that know their place, errors that name it, and output files that are
// written only when their text changes, so that nothing is compiled without need.
#pragma once

#include <list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

struct Line {
  const std::string* File;
  int Number;
  int Indent;  // levels of two blanks
  std::string_view Text;

  // Words between blanks; a part in double quotes is one word and keeps its quotes.
  std::vector<std::string_view> Words() const;
};

// One list file without its comments (lines that start with #) and empty lines.
struct ListFile {
  std::string Path;
  std::string Name;  // without folder and ending: output files are named after it
  std::string Content;
  std::vector<Line> Lines;
};

// One run of the generator: all lists of one target, and what is made from them.
class Job {
 public:
  // False when a list can't be read.
  bool Read(const std::string& path);
  const std::list<ListFile>& Lists() const { return m_lists; }

  // Prints "file:line: message" and lets the run fail at its end, so that one build shows all faults.
  void Error(const Line& line, std::string_view message);
  void Error(const std::string& file, int line, std::string_view message);

  bool Failed() const { return m_errors > 0; }

  // Keeps a file for Save; `name` is relative to the output folder.
  void Write(const std::string& name, std::string text);
  // Writes all files, or none when there was an error.
  bool Save(const std::string& folder) const;

 private:
  void SplitLines(ListFile& list);

  std::list<ListFile> m_lists;  // never moves: lines point into their file
  std::map<std::string, std::string> m_files;
  int m_errors = 0;
};
