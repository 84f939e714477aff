// Makes connections and runs them once a frame.
#pragma once

#include <vector>

#include "core/singleton/b_behaviour_singleton.h"
#include "core/singleton/base_cls_template.h"
#include "game/net/net_client.h"

class IGameClientFactory {
 public:
  virtual ~IGameClientFactory() = default;
  virtual Ptr<IGameClient> CreateTcpClient(const NetClientConfig& config) = 0;
  virtual void FreeClient(Ptr<IGameClient> client) = 0;
};

struct VqGameClientFactory : BaseClsTemplate<IGameClientFactory> {
  // None when no factory is registered.
  static Ptr<IGameClient> CreateTcpClient(const NetClientConfig& config) {
    return m_imp ? m_imp->CreateTcpClient(config) : nullptr;
  }
  static void FreeClient(Ptr<IGameClient> client) {
    if (m_imp) m_imp->FreeClient(client);
  }
};

class GameClientFactoryImp : public BBehaviourSingleton<GameClientFactoryImp>, public IGameClientFactory {
 public:
  // Over a web socket in web builds.
  Ptr<IGameClient> CreateTcpClient(const NetClientConfig& config) override;
  void FreeClient(Ptr<IGameClient> client) override;

  void Update() override;
  void LateUpdate() override;

 private:
  std::vector<std::unique_ptr<NetClient>> m_listClient;
  std::vector<std::unique_ptr<NetClient>> m_freed;  // until the next update: one may be freed by its own event
};
