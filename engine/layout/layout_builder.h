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
    Component* Own = nullptr;  // the component that the name stands for, such as a Button for m_btnBack
    Node* Label = nullptr;     // shows "text"
    bool IsNew = false;
  };

  // First builds the whole tree, then applies the settings, which may name any node of it.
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
  std::unordered_set<const Node*> m_inherited;  // nodes of a copied view: a line with such a name changes it
  std::unordered_set<const Node*> m_copied;     // all that came with a copied view, changed or not
};
