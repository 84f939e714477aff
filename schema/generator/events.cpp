// Turns lists of events into C++: a header for each interface, with its sender and its event ids, and a source
// file for each list.
#include <map>
#include <optional>
#include <set>

#include "base/format.h"
#include "base/text.h"
#include "schema/generator/kinds.h"
#include "schema/generator/lists.h"

namespace {
// How a type is written in C++, and what its header must include or declare for that.
struct Type {
  std::string Cpp;
  std::string Include{};
  std::string Declare{};
};

struct Value {
  std::string Name;
  std::string Cpp;
  // Set by a "?" behind the type in the list.
  bool IsOptional = false;
};

struct Event {
  // A view into the text of the list, so the job's lists must stay in place until everything is
  // written.
  std::string_view Name;
  std::vector<Value> Values{};
  // An event that isn't sent gets an id to listen to, but no function that sends it.
  bool IsSent = true;

  // The types alone, as the id needs them: "int32_t, const std::string&". Empty for an event
  // without values.
  std::string Types() const {
    std::string text;
    for (const Value& value : Values) text += (text.empty() ? "" : ", ") + value.Cpp;
    return text;
  }
};

struct Interface {
  Line Place;
  // Source compares this address to find the interfaces that belong to a list.
  const ListFile* List;
  std::string Name;
  std::vector<Event> Events{};
  // Sets, so that a type used by several events is included or declared once, and in the same
  // order on every run.
  std::set<std::string> Includes{"game/event/event_id.h"};
  std::set<std::string> Declares{};
};

// The words that begin a group of type names in a list. {0} is the type's full name, {1} the name alone.
struct Kind {
  std::string_view Word;
  std::string_view Cpp;
  std::string_view Include;
  std::string_view Declare = "struct {1}";
};
constexpr Kind kKinds[] = {
    {"enum", "{0}", "", "enum class {1} : int32_t"},
    {"value", "const {0}&", ""},
    {"data", "Ref<{0}>", "base/ref.h"},
    {"object", "Handle<{0}>", "base/object.h", "class {1}"},
    {"row", "Ptr<const {0}>", "base/ref.h"},
    {"battle", "const {0}*", ""},
};

const std::map<std::string, Type, std::less<>> kArgumentTypes = {
    {"void", {"void"}},
    {"bool", {"bool"}},
    {"u8", {"uint8_t"}},
    {"i32", {"int32_t"}},
    {"u32", {"uint32_t"}},
    {"u64", {"uint64_t"}},
    {"f32", {"float"}},
    {"text", {"const std::string&", "<string>"}},
    {"vec2", {"Vec2", "engine/scene/vectors.h"}},
    {"vec3", {"Vec3", "engine/scene/vectors.h"}},
};

// Works in passes over all lists: types, then interfaces with their events, then the files.
// m_types must be complete before the second pass, which looks up each type as it reads an event.
class EventLists {
 public:
  explicit EventLists(Job& job) : m_job(job) {}

  void Run() {
    // An interface may use types of any list, so all types are read first.
    for (const ListFile& list : m_job.Lists()) ReadTypes(list);
    for (const ListFile& list : m_job.Lists()) ReadInterfaces(list);
    for (const Interface& each : m_interfaces) m_job.Write(each.Name + ".h", Header(each));
    for (const ListFile& list : m_job.Lists()) m_job.Write(list.Name + ".cpp", Source(list));
  }

 private:
  void ReadTypes(const ListFile& list) {
    const Kind* kind = nullptr;
    std::string space;
    for (const Line& line : list.Lines) {
      std::vector<std::string_view> words = line.Words();
      if (line.Indent == 0) {
        // An unindented line opens a group, and the indented ones below belong to it. Under an
        // interface kind is null, so its events are skipped in this pass.
        kind = FindKind(words[0]);
        space = words.size() > 1 ? std::string(words[1]) : "";
        if (!kind && (words[0] != "interface" || words.size() != 2)) m_job.Error(line, "write: interface NAME");
      } else if (kind) {
        for (std::string_view name : words) AddType(line, *kind, space, std::string(name));
      }
    }
  }

  static const Kind* FindKind(std::string_view word) {
    for (const Kind& kind : kKinds) {
      if (kind.Word == word) return &kind;
    }
    return nullptr;
  }

  // For the enum Color in the namespace Shop this keeps the type "Shop::Color" and the declaration
  // "namespace Shop { enum class Color : int32_t; }".
  void AddType(const Line& line, const Kind& kind, const std::string& space, const std::string& name) {
    std::string declare = Format(kind.Declare, "", name) + ";";
    Type type{Format(kind.Cpp, space.empty() ? name : space + "::" + name), std::string(kind.Include),
              space.empty() ? declare : "namespace " + space + " { " + declare + " }"};
    // Types are found by their name alone, so two namespaces can't both have a type of the same
    // name.
    if (!m_types.emplace(name, type).second) m_job.Error(line, Format("the type {0} is there twice", name));
  }

  void ReadInterfaces(const ListFile& list) {
    bool inside = false;
    for (const Line& line : list.Lines) {
      std::vector<std::string_view> words = line.Words();
      if (line.Indent == 0) {
        // Any other unindented line ends the interface. Malformed ones were already reported by
        // ReadTypes, and are only skipped here.
        inside = words[0] == "interface" && words.size() == 2;
        if (inside) m_interfaces.push_back({line, &list, std::string(words[1])});
        if (inside) Unique(line, words[1]);
      } else if (inside && words[0] == "unsent") {
        // One such line can name several events, all without values.
        for (size_t i = 1; i < words.size(); ++i) AddEvent(line, words[i]).IsSent = false;
      } else if (inside) {
        ReadEvent(line, words[0]);
      }
    }
  }

  // Interfaces and events share one set. Events go in with their owner's name, such as
  // "IMailUI.Open", so two interfaces may have events of the same name.
  void Unique(const Line& line, std::string_view name) {
    if (!m_names.emplace(name).second) m_job.Error(line, Format("{0} is there twice", name));
  }

  // The reference points into a vector, and holds only until the next event is added to this
  // interface.
  Event& AddEvent(const Line& line, std::string_view name) {
    Interface& owner = m_interfaces.back();
    Unique(line, owner.Name + "." + std::string(name));
    return owner.Events.emplace_back(Event{name});
  }

  void ReadEvent(const Line& line, std::string_view name) {
    Event& event = AddEvent(line, name);
    std::string_view rest = Trim(line.Text.substr(name.size()));
    // An event without values must give no parts at all, as an empty part would be reported as
    // malformed.
    for (std::string_view part : rest.empty() ? std::vector<std::string_view>() : Split(rest, ',')) {
      std::string_view value = Trim(part);
      // In "count i32?" the first blank parts the name "count" from the type "i32", and the
      // question mark makes it optional.
      size_t blank = value.find(' ');
      if (blank == std::string_view::npos) return m_job.Error(line, "write: EVENT VALUE TYPE, VALUE TYPE");
      std::string_view word = Trim(value.substr(blank));
      const bool isOptional = word.ends_with('?');
      if (isOptional) word.remove_suffix(1);
      std::optional<std::string> type = Use(m_interfaces.back(), word);
      if (!type) return m_job.Error(line, Format("unknown type: {0}", word));
      event.Values.push_back({std::string(value.substr(0, blank)), *type, isOptional});
    }
  }

  // The C++ type for a word of the list. Also notes what the interface's header must include or declare for it.
  std::optional<std::string> Use(Interface& owner, std::string_view word) {
    // Brackets are taken apart from the outside, and both halves are looked up in the same way.
    // "void(i32[])" is a callback that takes a list; "i32[text]" is a dictionary from text to
    // numbers.
    size_t open = word.find_first_of("([");
    if (open != std::string_view::npos && word.back() == (word[open] == '(' ? ')' : ']')) {
      std::string_view inside = word.substr(open + 1, word.size() - open - 2);
      std::optional<std::string> first = Use(owner, word.substr(0, open));
      // Nothing between the brackets is allowed, and differs from an unknown type: it gives an
      // empty text, which means no argument or no key.
      std::optional<std::string> second = inside.empty() ? std::string() : Use(owner, inside);
      if (!first || !second) return std::nullopt;
      return word[open] == '(' ? Callback(owner, *first, *second) : Container(owner, *first, *second);
    }
    auto basic = kArgumentTypes.find(word);
    // The built-in words come first, so a listed type can't replace them.
    auto known = basic != kArgumentTypes.end() ? basic : m_types.find(word);
    if (basic == kArgumentTypes.end() && known == m_types.end()) return std::nullopt;
    if (!known->second.Include.empty()) owner.Includes.insert(known->second.Include);
    if (!known->second.Declare.empty()) owner.Declares.insert(known->second.Declare);
    return known->second.Cpp;
  }

  static std::string Callback(Interface& owner, const std::string& answer, const std::string& argument) {
    owner.Includes.insert("base/delegate.h");
    return "const Delegate<" + answer + "(" + argument + ")>&";
  }

  static std::string Container(Interface& owner, const std::string& element, const std::string& key) {
    owner.Includes.insert("base/ref.h");
    // Without a key it is a list, with one a dictionary: "i32[]" becomes
    // Ref<Boxed<List<int32_t>>>, "i32[text]" Ref<Boxed<Dict<std::string, int32_t>>>.
    owner.Includes.insert(key.empty() ? "base/list.h" : "base/dict.h");
    return "Ref<Boxed<" + (key.empty() ? "List<" : "Dict<" + Held(key) + ", ") + Held(element) + ">>>";
  }

  // The type in which an argument is kept: an argument that is passed by reference is kept by value.
  static std::string Held(const std::string& type) {
    // Every type here that ends in "&" also begins with "const ". Six characters go in front and
    // one behind: "const std::string&" becomes "std::string".
    return type.back() == '&' ? type.substr(6, type.size() - 7) : type;
  }

  static std::string Opening(const ListFile& list) {
    return "// Written from " + list.Name + ".events. Change that one.\n";
  }

  static std::string Header(const Interface& owner) {
    std::string text = Opening(*owner.List) + "#pragma once\n\n";
    for (const std::string& file : owner.Includes) {
      // Standard headers already come with their angle brackets; the others get quotes.
      text += "#include " + (file[0] == '<' ? file : "\"" + file + "\"") + "\n";
    }
    if (!owner.Declares.empty()) text += "\n";
    for (const std::string& declare : owner.Declares) text += declare + "\n";
    text += "\nstruct " + owner.Name + " {\n";
    for (const Event& event : owner.Events) {
      if (event.IsSent) text += "  void " + Signature(event, true) + " const;\n";
    }
    text += "};\n\nstruct " + owner.Name + "_Event {\n";
    // All events get an id here, also those that aren't sent.
    for (const Event& event : owner.Events)
      text += "  static const " + Id(event) + " " + std::string(event.Name) + ";\n";
    return text + "};\n";
  }

  static std::string Id(const Event& event) { return "EventId<void(" + event.Types() + ")>"; }

  static std::string Signature(const Event& event, bool isDeclared = false) {
    std::string text;
    for (const Value& value : event.Values) {
      text += (text.empty() ? "" : ", ") + value.Cpp + " " + value.Name;
      // C++ allows a default value only once, so it stands in the header and not in the source.
      // Optional values must therefore be the last ones of their event.
      if (isDeclared && value.IsOptional) text += " = {}";
    }
    return std::string(event.Name) + "(" + text + ")";
  }

  std::string Source(const ListFile& list) const {
    std::string text = Opening(list) + "#include \"game/event/vq_event_dispatcher.h\"\n";
    // Collected apart, because the includes of all interfaces must come before the first
    // definition.
    std::string body;
    for (const Interface& owner : m_interfaces) {
      if (owner.List != &list) continue;
      text += "#include \"game/event/" + owner.Name + ".h\"\n";
      for (const Event& event : owner.Events) body += Sender(owner, event);
    }
    return text + body;
  }

  // Defines the event's id, named "IMailUI.Open" for example, and below it the function that
  // passes its values on to VqEventDispatcher under that id.
  static std::string Sender(const Interface& owner, const Event& event) {
    std::string id = owner.Name + "_Event::" + std::string(event.Name);
    std::string text =
        "\nconst " + Id(event) + " " + id + "(\"" + owner.Name + "." + std::string(event.Name) + "\");\n";
    if (!event.IsSent) return text;
    text += "void " + owner.Name + "::" + Signature(event) + " const { VqEventDispatcher::Send(" + id;
    for (const Value& value : event.Values) text += ", " + value.Name;
    return text + "); }\n";
  }

  Job& m_job;
  std::map<std::string, Type, std::less<>> m_types;
  std::vector<Interface> m_interfaces;
  std::set<std::string> m_names;
};
}  // namespace

void GenerateEvents(Job& job) { EventLists(job).Run(); }
