// What a web build must fetch before it can build a window: the window itself, and the widgets that it will make.
#pragma once

#include "core/resources/web/vq_webgl_helper.h"

class IUIDepend {
 public:
  virtual ~IUIDepend() = default;
  // The widget classes that the class makes, itself or through other classes.
  virtual const List<std::string>& GetUIDepend(const std::string& clsName) = 0;
  // Whether the window must be built at once when it opens.
  virtual bool IsForceSyncLoad(const std::string& winName) = 0;
};

struct VqUIDepend : BaseClsTemplate<IUIDepend> {
  // Null without a service, or when there is nothing to fetch. The group has the name of the window.
  static Ref<WebGLHelperPreloadAsyncOper> PreloadUIDepend(const std::string& uiWindowName,
                                                          const std::string& uiResPath,
                                                          const List<std::string>& customPreloadList,
                                                          int32_t maxCountOnce,
                                                          IWebGLHelper::LoadFailed onLoadFailed);
  static bool IsForceSyncLoad(const std::string& winName) { return m_imp && m_imp->IsForceSyncLoad(winName); }
};
