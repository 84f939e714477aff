/*
 * Turns a parsed view into a tree of nodes, in two passes. Build makes the root, empty or as a
 * copy of another view, and BuildNode goes down the text, finds or makes a node for each line,
 * adds its components and notes the line in m_lines. Only when the tree stands does Set apply the
 * settings, as their values may name nodes that come later in the text. The lines point into the
 * view, which must outlive the call, and the members are not emptied, so one builder serves one
 * Build.
 */
#include "engine/layout/layout_builder.h"

#include <algorithm>

#include "engine/layout/field_kind.h"
#include "engine/scene/node.h"

namespace {
constexpr std::string_view kLabel = "Text";

// The nearest node of that name: below the node itself, then below each node above it.
struct NearestNames : NodeNames {
  explicit NearestNames(Node& from) : From(from) {}
  Node* Find(std::string_view name) const override {
    for (Node* scope = &From; scope; scope = scope->Parent()) {
      // Its own name counts too, so a value may name the node itself or one above it.
      if (scope->Name == name) return scope;
      // A name with a slash is a path, tried from each scope in turn.
      if (Node* found = name.find('/') == name.npos ? scope->FindBelow(name) : scope->Find(name)) return found;
    }
    return nullptr;
  }
  Node& From;
};

const ComponentType& TypeNamed(std::string_view name) {
  const ComponentType* type = FindComponentType(name);
  if (!type) throw GameError("no component " + std::string(name));
  return *type;
}

// A component of a derived class will do as well, so a copied node whose text was replaced by a
// special one doesn't get a plain one beside it.
Component& GetOrAdd(Node& node, std::string_view typeName) {
  const ComponentType& type = TypeNamed(typeName);
  for (Component* component : node.Components()) {
    if (type.Is(*component)) return *component;
  }
  return node.Add(type);
}

bool Has(const Component& component, std::string_view field) {
  const std::vector<std::string_view>& fields = component.Type().Fields;
  return std::find(fields.begin(), fields.end(), field) != fields.end();
}

bool HasPartWith(const Node& node, std::string_view field) {
  for (const Component* component : node.Components()) {
    if (Has(*component, field)) return true;
  }
  return false;
}

// Lists the fields that would have been right, if there is a component to ask.
[[noreturn]] void RaiseUnknown(std::string_view where, const std::string& field, const Component* component) {
  std::string error = std::string(where) + " has no " + field;
  if (component) {
    error += ", but:";
    for (std::string_view known : component->Type().Fields) error.append(" ").append(known);
  }
  throw GameError(error);
}

// As large as the parent: the anchors span it from 0 to 1, and nothing is added to that size.
void Fill(Rect& rect) {
  rect = {};
  rect.AnchorMin = {0, 0};
  rect.AnchorMax = {1, 1};
  rect.SizeDelta = {0, 0};
}
}  // namespace

Node* LayoutBuilder::Build(const LayoutView& view) {
  const std::string& path = view.Root.Name;
  Node* root = nullptr;
  try {
    root = view.Base.empty() ? new Node : m_find(view.Base).Clone(nullptr);
    // "shop/Main" becomes "Main"; without a slash rfind answers npos, and npos + 1 is 0, which
    // keeps the whole name.
    root->Name = path.substr(path.rfind('/') + 1);
    if (!view.Base.empty()) {
      Inherit(*root);
    } else if (view.Kind != LayoutKind::Asset) {
      // A copy keeps the rect it came with, and an asset gets none unless its text gives a place.
      Fill(root->AddRect());
    }
    if (view.Kind == LayoutKind::Window) GetOrAdd(*root, "Canvas");
    // The root never counts as new, so a template's name doesn't hide it.
    BuildNode(view.Root, root, false);
    for (const Line& line : m_lines) Set(line);
  } catch (const LayoutError&) {
    Destroy(root);
    throw;
  } catch (const GameError& error) {
    Destroy(root);
    throw LayoutError(m_file, view.Root.Line, error.what());
  }
  return root;
}

// Marks the node and all below it as copied, so that lines of the text can change them.
void LayoutBuilder::Inherit(Node& node) {
  node.Visit([&](Node& each) {
    m_inherited.insert(&each);
    m_copied.insert(&each);
    return true;
  });
}

// A line of a changed copy means a child by its name; if the name is that of a field, also a node further down.
Node* LayoutBuilder::TakeInherited(Node& parent, const std::string& name) {
  for (Node* child : parent.Children()) {
    // erase succeeds once for each node. A second line of the same name takes the next such child
    // or, if there is none, makes a new node.
    if (child->Name == name && m_inherited.erase(child)) return child;
  }
  Node* below = IsFieldName(name) && m_copied.contains(&parent) ? parent.FindBelow(name) : nullptr;
  return below && m_inherited.erase(below) ? below : nullptr;
}

void LayoutBuilder::BuildNode(const LayoutNode& text, Node* node, bool isNew) {
  try {
    // Replaces the whole rect, also that of a copied node.
    if (text.Place) node->AddRect() = *text.Place;
    Line line{&text, node};
    line.IsNew = isNew;
    AddParts(line);
    // Only now, as AddParts fills in Own and Label and the list takes a copy.
    m_lines.push_back(line);
  } catch (const GameError& error) {
    throw LayoutError(m_file, text.Line, error.what());
  }
  // Outside of the try: an error in a child already has its line and would be wrapped again with
  // this one.
  for (const LayoutNode& child : text.Children) BuildChild(child, *node);
}

void LayoutBuilder::BuildChild(const LayoutNode& text, Node& parent) {
  // A line that names a widget always adds a copy, even where an inherited node has the same name.
  Node* node = text.Widget.empty() ? TakeInherited(parent, text.Name) : nullptr;
  if (node) return BuildNode(text, node, false);
  if (text.Widget.empty()) {
    node = new Node(text.Name, &parent);
    if (parent.GetRect()) Fill(node->AddRect());
  } else {
    try {
      node = m_find(text.Widget).Clone(&parent);
    } catch (const GameError& error) {
      throw LayoutError(m_file, text.Line, error.what());
    }
    node->Name = text.Name;
    // Lines below this one may now change the nodes of the copy by name.
    Inherit(*node);
  }
  BuildNode(text, node, true);
}

// Adds what the line needs before any setting is applied: the component of the field's kind, those
// written with +, a picture for "img" and a label for text.
void LayoutBuilder::AddParts(Line& line) {
  Node& node = *line.Built;
  const FieldKind* kind = FindFieldKind(node.Name);
  // A misspelt prefix stops the build here instead of leaving a node without its component.
  if (IsFieldName(node.Name) && !kind) throw GameError("unknown kind of field: " + node.Name);
  if (kind && !kind->Component.empty()) line.Own = &GetOrAdd(node, kind->Component);
  for (const LayoutComponent& part : line.Text->Components) {
    Component& added = GetOrAdd(node, part.Name);
    // "m_textBody +LinkText" makes one text: the class that was added replaces the one that the name stands for.
    if (!line.Own || &added == line.Own || !line.Own->Type().Is(added)) continue;
    Destroy(line.Own);
    line.Own = &added;
  }

  bool hasText = line.Text->Text.has_value();
  for (const LayoutSetting& setting : line.Text->Settings) {
    // The node gets an Image unless the component its name stands for takes "img" itself.
    if (setting.Key == "img" && !(line.Own && Has(*line.Own, "img"))) GetOrAdd(node, "Image");
    // An "id" also needs something that shows text.
    hasText |= setting.Key == "id";
  }
  if (!hasText || HasPartWith(node, "text")) return;
  // A copied view may have brought its label along; that one is used again, and its fit stays as
  // it is.
  line.Label = node.Find(kLabel);
  if (line.Label) return;
  line.Label = new Node(kLabel, &node);
  Fill(line.Label->AddRect());
  // True for Button, UIButton and QexButton alike.
  const bool isOnButton = kind && kind->Component.ends_with("Button");
  Component& label = GetOrAdd(*line.Label, isOnButton ? "Label" : "Text");
  label.Type().Set(label, "fit", "13", NearestNames(*line.Label));  // the same words are longer in other languages
}

// Applies one line in the order text, settings, components, visibility. Of two settings for the
// same field the later one wins.
void LayoutBuilder::Set(const Line& line) {
  Node& node = *line.Built;
  try {
    if (line.Text->Text) SetOnParts(line, {"text", *line.Text->Text});
    for (const LayoutSetting& setting : line.Text->Settings) {
      if (setting.Key == "id") SetOnParts(line, {"text", ""});  // in place of a text from a copied view
      // The keys of the node come first. To reach a component's own "scale", write it after its
      // +Name, as those settings go straight to the component.
      if (!SetOnNode(node, setting)) SetOnParts(line, setting);
    }
    for (const LayoutComponent& part : line.Text->Components) {
      Component& component = GetOrAdd(node, part.Name);
      for (const LayoutSetting& setting : part.Settings) {
        const ComponentType& type = component.Type();
        if (type.Set(component, setting.Key, setting.Value, NearestNames(node))) continue;
        if (!type.SetOther) RaiseUnknown(part.Name, setting.Key, &component);
        type.SetOther(component, setting.Key, setting.Value);
      }
    }
  } catch (const GameError& error) {
    throw LayoutError(m_file, line.Text->Line, error.what());
  }
  // "on" or "off" in the text decides. Without either, a new template is hidden, while a template
  // that is only changed in a copy stays as it was.
  const FieldKind* kind = FindFieldKind(node.Name);
  bool hidden = line.IsNew && kind && kind->Template;
  if (line.Text->Active || hidden) node.SetActive(line.Text->Active.value_or(false));
}

bool LayoutBuilder::SetOnNode(Node& node, const LayoutSetting& setting) {
  NearestNames names(node);
  if (setting.Key == "pivot") {
    // Runs after the place was set, so it replaces the pivot that came from the anchor.
    ReadField(setting.Value, names, node.AddRect().Pivot);
  } else if (setting.Key == "at") {
    Vec3 position;
    ReadField(setting.Value, names, position);
    node.SetPosition(position);
  } else if (setting.Key == "turn") {
    Vec3 degrees;
    ReadField(setting.Value, names, degrees);
    node.Rotation = Quat::FromEuler(degrees);
  } else if (setting.Key == "scale") {
    ReadField(setting.Value, names, node.Scale);
  } else {
    return false;
  }
  return true;
}

// Tries the part that the name stands for first, then the label, then pictures and other added parts.
void LayoutBuilder::SetOnParts(const Line& line, const LayoutSetting& setting) {
  NearestNames names(*line.Built);
  auto trySet = [&](Component& component) {
    return component.Type().Set(component, setting.Key, setting.Value, names);
  };
  // Own may be one of the node's components as well; asking it first settles which one gets a key
  // that several of them know.
  if (line.Own && trySet(*line.Own)) return;
  if (line.Label) {
    for (Component* component : line.Label->Components()) {
      if (trySet(*component)) return;
    }
  }
  for (Component* component : line.Built->Components()) {
    if (trySet(*component)) return;
  }
  RaiseUnknown(line.Built->Name, setting.Key, line.Own);
}
