// Announces assets that will be needed, for web builds, in which nothing can be loaded at once:
//
//   VqWebGLHelper::BeginPreload();
//   VqWebGLHelper::AddPreloadAsset("MailUI", "UI/MailUI", -1, false);
//   Ref<WebGLHelperPreloadAsyncOper> load = VqWebGLHelper::EndPreload(10, {});   // none: there was nothing to do
//   ...                                                                          // go on once load->fin
//   VqWebGLHelper::ClearPreloadAsset("MailUI");                                  // the group needs it no longer
#pragma once

#include "base/delegate.h"
#include "core/bundle/asset_preload_item.h"
#include "core/singleton/base_cls_template.h"

struct WebGLHelperPreloadAsyncOper : RefCounted {
  bool fin = false;
};

enum class WebGLPreloadFailOperStatus : int32_t { StatusWaitConfirm, StatusConfirmOK, StatusConfirmCancel };

// A question to the player: shall a bundle that couldn't be loaded be tried again?
struct WebGLPreloadFailOper : RefCounted {
  std::string m_path;
  WebGLPreloadFailOperStatus m_status = WebGLPreloadFailOperStatus::StatusWaitConfirm;
  Delegate<void(bool)> m_onAction;

  // False when the question was answered before.
  bool ConfirmRetry(bool retry) {
    if (m_status != WebGLPreloadFailOperStatus::StatusWaitConfirm) return false;
    m_status =
        retry ? WebGLPreloadFailOperStatus::StatusConfirmOK : WebGLPreloadFailOperStatus::StatusConfirmCancel;
    m_onAction(retry);
    return true;
  }
};

class IWebGLHelper {
 public:
  using Text = const std::string&;
  using LoadFailed = Delegate<void(Ref<WebGLPreloadFailOper>)>;

  virtual ~IWebGLHelper() = default;
  virtual void BeginPreload() = 0;
  virtual void AddPreloadAsset(Text groupKey, AssetBundleLoadFromType sourceType, Text fromSource,
                               int32_t useCount, bool needLoadObject) = 0;
  // Loads at most `maxCountOnce` bundles at the same time; below 1: all.
  virtual Ref<WebGLHelperPreloadAsyncOper> EndPreload(int32_t maxCountOnce, LoadFailed onLoadFailed) = 0;
  virtual void ClearPreloadAsset(Text groupKey) = 0;
  virtual bool IsCurrInPreload(Text resPath) = 0;
  virtual int32_t GetPreloadResourceCount() = 0;
};

struct VqWebGLHelper : BaseClsTemplate<IWebGLHelper> {
  using Text = const std::string&;

  static void BeginPreload() {
    if (m_imp) m_imp->BeginPreload();
  }
  static void AddPreloadAsset(Text groupKey, Text fromSource, int32_t useCount, bool needLoadObject) {
    if (!m_imp) return;
    m_imp->AddPreloadAsset(groupKey, AssetBundleLoadFromType::FromResource, fromSource, useCount, needLoadObject);
  }
  static Ref<WebGLHelperPreloadAsyncOper> EndPreload(int32_t maxCountOnce, IWebGLHelper::LoadFailed onLoadFail) {
    return m_imp ? m_imp->EndPreload(maxCountOnce, std::move(onLoadFail)) : nullptr;
  }
  static void ClearPreloadAsset(Text groupKey) {
    if (m_imp) m_imp->ClearPreloadAsset(groupKey);
  }
  static bool IsCurrInPreload(Text resPath) { return m_imp && m_imp->IsCurrInPreload(resPath); }
  static int32_t GetPreloadResourceCount() { return m_imp ? m_imp->GetPreloadResourceCount() : 0; }
};
