// The game's layouts: finds the .ui files and makes template nodes of them. Clone a template to use it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class Node;

class Layouts {
 public:
  // Adds all .ui files below the folder. A file is read when one of its views is first asked for.
  static void AddFolder(const std::string& folder);
  // A file that is added again replaces its earlier text. Returns the paths of its views.
  static std::vector<std::string> AddText(std::string_view file, std::string_view text);

  // The template of "UI/MailUI" or of an asset's path; null when there is none. Raises, with file and line, when
  // its text is wrong.
  static const Node* Find(std::string_view path);
  // The paths of all views, in the order of the files.
  static std::vector<std::string> Paths();
};
