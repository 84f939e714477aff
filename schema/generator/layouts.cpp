// Turns layout texts into C++: each window and widget gets a struct with typed fields, which finds its nodes by
// path and connects its handlers.
#include <map>
#include <set>
#include <vector>

#include "base/format.h"
#include "engine/layout/field_kind.h"
#include "engine/layout/layout_text.h"
#include "schema/generator/kinds.h"
#include "schema/generator/lists.h"

namespace {
struct ViewField {
  std::string Path;
  const FieldKind* Kind;
  std::string Widget;
  bool Handled;
};

using Fields = std::map<std::string, ViewField>;

struct View {
  const ListFile* File;
  const LayoutView* Text;
  bool Collected = false;
  std::vector<std::string> Own;  // in order of lines
  Fields All;                    // also those of the view that this one copies
};

class LayoutWriter {
 public:
  explicit LayoutWriter(Job& job) : m_job(job) {}

  void Read(const ListFile& file) {
    try {
      m_files.emplace_back(&file, ParseLayouts(file.Path, file.Content));
    } catch (const LayoutError& error) {
      m_job.Error(file.Path, error.Line, error.Problem);
    }
  }

  void Write() {
    for (const auto& [file, views] : m_files) {
      for (const LayoutView& view : views) {
        if (view.Kind != LayoutKind::Asset &&
            !m_views.try_emplace(view.Root.Name, View{file, &view, false, {}, {}}).second) {
          Error(m_views[view.Root.Name], view.Root.Line, "there is another " + view.Root.Name);
        }
      }
    }
    for (const auto& [file, views] : m_files) WriteFile(*file, views);
  }

 private:
  void Error(const View& view, int line, const std::string& what) { m_job.Error(view.File->Path, line, what); }

  // Null, and an error, when there is no such view.
  const View* Find(const View& from, int line, const std::string& name) {
    auto found = m_views.find(name);
    if (found != m_views.end()) return &Collect(found->second);
    Error(from, line, "no view " + name);
    return nullptr;
  }

  const View& Collect(View& view) {
    if (view.Collected) return view;
    view.Collected = true;
    const LayoutNode& root = view.Text->Root;
    if (!view.Text->Base.empty()) {
      if (const View* base = Find(view, root.Line, view.Text->Base)) view.All = base->All;
    }
    CollectBelow(view, root, "", Fields(view.All));
    return view;
  }

  // `known` has the fields of a copied view: a line with such a name changes that node, and adds no field.
  void CollectBelow(View& view, const LayoutNode& node, const std::string& path, const Fields& known) {
    for (const LayoutNode& child : node.Children) {
      auto changed = known.find(child.Name);
      if (changed != known.end() && child.Widget.empty()) {
        std::string place = changed->second.Path;
        CollectBelow(view, child, place + "/", known);
        continue;
      }
      std::string place = path + child.Name;
      if (IsFieldName(child.Name)) AddField(view, child, place);
      const View* widget = child.Widget.empty() ? nullptr : Find(view, child.Line, child.Widget);
      Fields inside;
      if (widget) {
        for (auto [name, field] : widget->All) {
          field.Path = place + "/" + field.Path;
          inside.emplace(name, field);
        }
      }
      CollectBelow(view, child, place + "/", widget ? inside : known);
    }
  }

  void AddField(View& view, const LayoutNode& node, const std::string& path) {
    const FieldKind* kind = FindFieldKind(node.Name);
    if (!kind) return Error(view, node.Line, "unknown kind of field: " + node.Name);
    if (!view.All.try_emplace(node.Name, ViewField{path, kind, node.Widget, !node.Unhandled}).second) {
      return Error(view, node.Line, "there is another " + node.Name + " in " + view.Text->Root.Name);
    }
    view.Own.push_back(node.Name);
  }

  void WriteFile(const ListFile& file, const std::vector<LayoutView>& views) {
    std::set<std::string> headers{"engine/ui/binding.h"};
    std::set<std::string> widgets;
    std::string structs;
    for (const LayoutView& text : views) {
      if (text.Kind == LayoutKind::Asset) continue;
      const View& view = Collect(m_views[text.Root.Name]);
      for (const std::string& name : view.Own) {
        const ViewField& field = view.All.at(name);
        if (!field.Kind->Header.empty()) headers.emplace(field.Kind->Header);
        if (!field.Widget.empty()) widgets.insert(field.Widget);
      }
      WriteView(view, structs);
    }
    std::string text = "// Made from " + file.Path + "\n#pragma once\n\n";
    for (const std::string& header : headers) text += "#include \"" + header + "\"\n";
    text += "\n";
    for (const std::string& widget : widgets) text += "struct " + widget + "View;\n";
    m_job.Write(file.Path.substr(0, file.Path.rfind('.')) + "_ui.h", text + structs);
  }

  static void WriteView(const View& view, std::string& out) {
    const LayoutView& text = *view.Text;
    out += Format("\nstruct {0}View {{\n", text.Root.Name);
    if (!text.Base.empty()) out += Format("  using Base = struct {0}View;\n", text.Base);
    std::string binding;
    for (const std::string& name : view.Own) {
      const ViewField& field = view.All.at(name);
      std::string type = Format("Handle<{0}>", field.Kind->Component.empty() ? "Node" : field.Kind->Component);
      if (field.Kind->Component.empty() && !field.Widget.empty()) type = Format("Item<{0}View>", field.Widget);
      out += Format("  {0} {1};\n", type, name);
      binding += Format("    BindField(root, \"{0}\", {1});\n", field.Path, name);
      std::string handler = HandlerName(*field.Kind, name);
      if (handler.empty() || !field.Handled) continue;
      std::string_view event = field.Kind->Calls == FieldKind::Handler::Click ? "OnClick" : "OnChange";
      binding += Format("    {0}->{1}.template Add<&W::{2}>(&window);\n", name, event, handler);
    }
    out +=
        "\n  template <class W>\n  void Bind([[maybe_unused]] const Node& root, [[maybe_unused]] W& window) {\n";
    out += binding + "  }\n};\n";
  }

  Job& m_job;
  std::vector<std::pair<const ListFile*, std::vector<LayoutView>>> m_files;
  std::map<std::string, View> m_views;
};
}  // namespace

void GenerateLayouts(Job& job) {
  LayoutWriter writer(job);
  for (const ListFile& file : job.Lists()) writer.Read(file);
  writer.Write();
}
