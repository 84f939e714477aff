// Names and values of an object's components, for a developer who inspects it.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class DebugInfo {
 public:
  struct Component {
    std::string Name;
    std::vector<std::pair<std::string, std::string>> Info;  // name and value, in the order in which they were set
  };

  virtual ~DebugInfo() = default;
  const std::vector<Component>& CmptInfo() const { return m_cmptInfo; }

  // Null when there is no component of this name.
  Component* FindDebugCmpt(std::string_view cmptName) {
    const auto found = std::ranges::find(m_cmptInfo, cmptName, &Component::Name);
    return found == m_cmptInfo.end() ? nullptr : &*found;
  }
  // The component of this name, which is made when there is none.
  Component& AddDebugCmpt(std::string_view cmptName) {
    if (Component* present = FindDebugCmpt(cmptName)) return *present;
    m_cmptInfo.push_back({std::string(cmptName), {}});
    OnChange();
    return m_cmptInfo.back();
  }
  void RmvDebugCmpt(std::string_view cmptName) {
    if (std::erase_if(m_cmptInfo, [=](const Component& each) { return each.Name == cmptName; }) != 0) OnChange();
  }
  void SetDebugInfo(std::string_view cmptName, std::string_view key, std::string_view val) {
    auto& info = AddDebugCmpt(cmptName).Info;
    const auto known = std::ranges::find(info, key, &std::pair<std::string, std::string>::first);
    if (known != info.end()) {
      known->second = val;
    } else {
      info.emplace_back(key, val);
    }
    OnChange();
  }
  void Clear() { m_cmptInfo.clear(); }

 protected:
  virtual void OnChange() {}

 private:
  std::vector<Component> m_cmptInfo;
};
