// Makes the template node of one view.
#pragma once

#include <functional>
#include <string>
#include <unordered_set>
#include <vector>

#include "engine/layout/layout_text.h"

class Component;
class Node;

class LayoutBuilder {
 public:
  // `find` answers the template of another view, by name or path; it raises when there is none.
  using FindView = std::function<const Node&(const std::string& name)>;

  LayoutBuilder(std::string_view file, FindView find) : m_file(file), m_find(std::move(find)) {}
  Node* Build(const LayoutView& view);

 private:
  struct Line {
    const LayoutNode* Text;
    Node* Built;
    Component* Own = nullptr;  // what the name's kind asks for
    Node* Label = nullptr;     // shows "text"
    bool IsNew = false;
  };

  // First the whole tree, then the settings, which may name any node of it.
  void BuildNode(const LayoutNode& text, Node* node, bool isNew);
  void BuildChild(const LayoutNode& text, Node& parent);
  void AddParts(Line& line);
  Node* TakeInherited(Node& parent, const std::string& name);
  void Inherit(Node& node);

  void Set(const Line& line);
  bool SetOnNode(Node& node, const LayoutSetting& setting);
  void SetOnParts(const Line& line, const LayoutSetting& setting);

  std::string m_file;
  FindView m_find;
  std::vector<Line> m_lines;
  std::unordered_set<const Node*> m_inherited;  // a line with the name of one of them changes it
  std::unordered_set<const Node*> m_copied;     // all that came with a copied view, changed or not
};
