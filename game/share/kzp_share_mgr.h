// Invitations that a mini game's host app sends to the player's friends: a card with a title and a picture, which
// leads whoever taps it to the inviter.
#pragma once

#include <optional>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSKZPShareShowConfigEntry;
struct CSNotifyKZPShareShowConfig;
}  // namespace net

enum class KZPShareType : int32_t { None, TYPE_ACTIVITY_SHARE };

class KZPShareMgr : public BaseLogicSys<KZPShareMgr> {
 public:
  // With any card of that type. The package's own cards go before those of the server.
  void ShareByType(KZPShareType type);
  // An empty text stands for that of this deployment.
  void Share(KZPShareType type, const std::string& title, const std::string& imageUrl,
             const std::string& imageUrlId, bool toCurrentGroup);

  void OnRoleLogout() override { m_KZPShareShowConfigDic.Clear(); }
  void NotifyKZPShareShowConfig(const net::CSNotifyKZPShareShowConfig& notify);

 private:
  struct Card {
    std::string Title, ImageUrl, ImageId;
  };
  std::optional<Card> ChooseCard(KZPShareType type) const;

  Dict<int32_t, List<Ref<net::CSKZPShareShowConfigEntry>>> m_KZPShareShowConfigDic;  // by type
};

class KZPShareNetMgr : public DataCenterModule<KZPShareNetMgr> {
 public:
  void Init() override;
};
