// The lists behind VqUIDepend. webgl_ui_widget_depend is a JSON array with an object for each class:
// {"class": "MailUI", "parent": "UIWindow", "depends": ["MailRow"], "uses": ["RewardList"]}.
#pragma once

#include <string>
#include <unordered_map>
#include <unordered_set>

#include "core/resources/web/vq_ui_depend.h"
#include "core/singleton/singleton.h"

struct UIDependData {
  std::string m_className;
  std::string m_parentName;                     // the widgets that this class makes count for its children, too
  List<std::string> m_dependClassNames;         // widgets that the class makes
  List<std::string> m_onlyUseDependClassNames;  // classes that it only uses: just the widgets that they make count
};

class UIWidgetDependMgr : public BSingleton<UIWidgetDependMgr> {
 public:
  // False when one of the two text assets is missing: then it can be called again.
  bool Load();
  const List<std::string>& GetUIDepend(const std::string& clsName);
  bool IsUIWindowNeedForceSyncLoad(const std::string& wndName) const {
    return m_forceSyncLoadUIList.Contains(wndName);
  }
  const List<std::string>& ForceSyncLoadUIList() const { return m_forceSyncLoadUIList; }
  // Fetches all windows that must be built at once when they open.
  Ref<WebGLHelperPreloadAsyncOper> PreloadSyncLoadUI();

 private:
  struct Walk {
    List<std::string> Result;
    std::unordered_set<std::string> Collected;
    std::unordered_set<std::string> Consulted;
  };
  bool LoadUIWidgetDepend();
  bool LoadForceSyncLoadUIList();
  void CollectDependResult(const std::string& clsName, Walk& walk) const;

  bool m_inited = false;
  std::unordered_map<std::string, UIDependData> m_dictDepend;
  std::unordered_map<std::string, List<std::string>> m_depResultCache;
  List<std::string> m_forceSyncLoadUIList;
};

class UIDependImp : public IUIDepend {
 public:
  const List<std::string>& GetUIDepend(const std::string& clsName) override {
    return UIWidgetDependMgr::Instance().GetUIDepend(clsName);
  }
  bool IsForceSyncLoad(const std::string& winName) override {
    return UIWidgetDependMgr::Instance().IsUIWindowNeedForceSyncLoad(winName);
  }
};
