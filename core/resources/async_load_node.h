// A bundle that is being loaded over several frames. When several loads want the same bundle, the node of the
// first one, the master, does the work, and the other nodes wait for it.
#pragma once

#include <string>

#include "core/resources/asset_bundle_www_loader.h"

enum class AsyncLoadNodeState : int32_t {
  StateInit,
  StateAsyncLoad,
  StateWaitConfirmRetry,  // failed after all retries: the player is asked
  StateCancelRetry,
  StateConfirmRetry,
  StateDestroy,  // finished, and its references were dropped
};

struct AsyncLoadNode : RefCounted {
  explicit AsyncLoadNode(std::string abPath) : m_abPath(std::move(abPath)) {}
  explicit AsyncLoadNode(Ref<AsyncLoadNode> master)
      : m_masterNode(std::move(master)), m_abPath(m_masterNode->m_abPath) {}

  Ref<AsyncLoadNode> m_masterNode;
  std::string m_abPath;
  double m_startTime = 0;
  std::string m_debugFrom;
  bool m_persist = false;
  Ref<AssetBundleAsyncLoadRequest> m_createRequest;
  AsyncLoadNodeState m_state = AsyncLoadNodeState::StateInit;
  std::string m_wwwUrl;
  int32_t m_retryCount = 0;
  bool m_abandoned = false;  // the load was stopped before the bundle had come

  bool IsDestory() const { return m_state == AsyncLoadNodeState::StateDestroy; }
  void Dispose() {
    m_createRequest = nullptr;
    m_state = AsyncLoadNodeState::StateDestroy;
  }
};

enum class AssetBundleFailOperStatus : int32_t {
  StatuInit,
  StatuWaitConfirm,
  StatusConfrimRetry,
  StatusConfirmCancel,
};

// The question to the player whether downloads that have failed shall be tried again.
class AssetBunderLoaderFailOper : public RefCounted {
 public:
  AssetBunderLoaderFailOper() { Enter(AssetBundleFailOperStatus::StatuInit); }
  AssetBundleFailOperStatus Status() const { return m_stauts; }
  void SetStatus(AssetBundleFailOperStatus status) {
    if (status != m_stauts) Enter(status);
  }
  // When the status last changed, in real seconds.
  double StatusTime() const { return m_statusTime; }
  // Only the first answer counts.
  void ConfirmRetry(bool retry) {
    if (m_stauts != AssetBundleFailOperStatus::StatuWaitConfirm) return;
    Enter(retry ? AssetBundleFailOperStatus::StatusConfrimRetry : AssetBundleFailOperStatus::StatusConfirmCancel);
  }

 private:
  void Enter(AssetBundleFailOperStatus status);

  double m_statusTime = 0;
  AssetBundleFailOperStatus m_stauts = AssetBundleFailOperStatus::StatuInit;
};
