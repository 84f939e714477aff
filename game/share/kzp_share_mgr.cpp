/*
 * Picks a card for an invitation, fills its gaps from the settings and hands it to the host app
 * with a query that names the inviter. The server's cards arrive in one message and are kept by
 * type until the next message or logout. ShareByType goes through ChooseCard and ends in Share,
 * which can also be called directly with texts of one's own.
 */
#include "game/share/kzp_share_mgr.h"

#include <algorithm>

#include "base/text.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/settings/settings.h"
#include "core/util/vq_zunda_util.h"
#include "game/data/data_center_sys.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "proto/share_host.h"

namespace {
std::string Setting(std::string_view name) { return Settings::Has(name) ? Settings::Get(name) : ""; }

// These values tell who has invited whoever follows the invitation. The server's number stands there twice, as
// hosts read it: the chosen one, and the role's own.
std::string InviterQuery(KZPShareType type) {
  // Without a current player the role's id, world and uin go out as 0, while time and selected
  // world are still filled in.
  const Ref<PlayerData>& player = CurPlayer();
  return Format(
      "inviter_type={0}&invite_time={1}&inviter_svrid={2}&inviter_roleid={3}&inviter_svrid={4}&inviter_uin={5}&",
      type, TimeUtil::GetServerSeconds(), DataCenterSys::Instance().DirMgr().SelectWorldId(),
      player ? player->roleid : 0, player ? player->WorldID : 0, player ? player->SvrUin : 0);
}
}  // namespace

void KZPShareMgr::NotifyKZPShareShowConfig(const net::CSNotifyKZPShareShowConfig& notify) {
  // A message replaces the whole set; without this, cards sent again would pile up and be drawn
  // more often.
  m_KZPShareShowConfigDic.Clear();
  for (const auto& card : Entries(notify.List, notify.Count)) {
    m_KZPShareShowConfigDic[static_cast<int32_t>(card->Type)].push_back(card);
  }
}

std::optional<KZPShareMgr::Card> KZPShareMgr::ChooseCard(KZPShareType type) const {
  if (type == KZPShareType::TYPE_ACTIVITY_SHARE && !BaseConfigInfo::ShareUrls.empty() &&
      !BaseConfigInfo::ShareUrlIds.empty() && !BaseConfigInfo::ShareDescs.empty()) {
    auto titles = Split(BaseConfigInfo::ShareDescs, '|');
    auto urls = Split(BaseConfigInfo::ShareUrls, '|');
    auto ids = Split(BaseConfigInfo::ShareUrlIds, '|');
    // A card needs all three parts, so the shortest list sets the limit: with "d|e|f", "a" and
    // "b|c" the count is 1 and only d, a, b can be drawn.
    size_t count = std::min({titles.size(), urls.size(), ids.size()});
    auto i = static_cast<size_t>(VqZundaUtil::RandomRangeInt(0, static_cast<int32_t>(count)));
    return Card{std::string(titles[i]), std::string(urls[i]), std::string(ids[i])};
  }
  // A type gets its list only when a card is pushed into it, so a list that is found has at least
  // one card to draw.
  const auto* cards = m_KZPShareShowConfigDic.Find(static_cast<int32_t>(type));
  if (!cards) return {};
  auto i = static_cast<size_t>(VqZundaUtil::RandomRangeInt(0, cards->Count()));
  const net::CSKZPShareShowConfigEntry& card = *(*cards)[i];
  return Card{card.Desc, card.Url, card.UrlID};
}

void KZPShareMgr::ShareByType(KZPShareType type) {
  std::optional<Card> card = ChooseCard(type);
  // With no card, the invitation still goes out, but its query carries the activity type instead
  // of the one asked for.
  if (!card) return Share(KZPShareType::TYPE_ACTIVITY_SHARE, "", "", "", false);
  Share(type, card->Title, card->ImageUrl, card->ImageId, false);
}

void KZPShareMgr::Share(KZPShareType type, const std::string& title, const std::string& imageUrl,
                        const std::string& imageUrlId, bool toCurrentGroup) {
  // Each text falls back by itself: a card with only the title "spring" keeps it and takes address
  // and id of the picture from the settings.
  std::string shownTitle = title.empty() ? "分享" : title;
  std::string url = imageUrl.empty() ? Setting("share_image_address") : imageUrl;
  std::string id = imageUrlId.empty() ? Setting("share_image_id") : imageUrlId;
  std::string query = InviterQuery(type);
  VqLogger::Warning(
      "[log][Share]>>>>: title: {0},    imageUrl: {1} ,   imageUrlId:  {2},  queryString: {3},  toCurrentGroup: "
      "{4}",
      shownTitle, url, id, query, toCurrentGroup);
  MiniGameLib::Host().ShareToWXList(shownTitle, url, id, query, toCurrentGroup);
}

void KZPShareNetMgr::Init() { RegCmdHandle<&KZPShareMgr::NotifyKZPShareShowConfig>(&KZPShareMgr::Instance()); }
