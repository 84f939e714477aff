#include "game/net/game_client_factory.h"

#include "core/package/base_config_info.h"
#include "net/socket/tcp_socket.h"
#include "net/socket/web_socket.h"

Ptr<IGameClient> GameClientFactoryImp::CreateTcpClient(const NetClientConfig& config) {
  std::unique_ptr<IClientSocket> socket;
  if (BaseConfigInfo::IsH5) {
    socket = std::make_unique<ClientWebSocket>();
  } else {
    socket = std::make_unique<ClientTcpSocket>(config);
  }
  return m_listClient.emplace_back(std::make_unique<NetClient>(std::move(socket), config)).get();
}

void GameClientFactoryImp::FreeClient(Ptr<IGameClient> client) {
  for (auto& each : m_listClient) {
    if (!each || each.get() != client.Get()) continue;
    each->Close();
    m_freed.push_back(std::move(each));
  }
}

void GameClientFactoryImp::Update() {
  m_freed.clear();
  std::erase(m_listClient, nullptr);
  for (size_t i = 0; i < m_listClient.size(); ++i) {
    if (m_listClient[i]) m_listClient[i]->Update();
  }
}

void GameClientFactoryImp::LateUpdate() {
  for (const auto& client : m_listClient) {
    if (client) client->LateUpdate();
  }
}
