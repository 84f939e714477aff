/*
 * Joins the rows of the tables and the server's entries into one item for each head, frame, bubble
 * and title, and derives lists, worn items and red points from them. OnLoginData lays down the
 * rows; replies and notices hang entries on the same items. For frames, bubbles and titles either
 * side may come first, while a head must be there before its entry. Dictionaries and lists share
 * the items, so a change shows in both. News of frames, bubbles or titles ends in TellChange,
 * which has the plants' attributes worked out again from the sources that InGame_game_heads adds.
 */
#include "game/heads/head_data_mgr.h"

#include <tuple>

#include "config/rows/fashion.h"
#include "config/rows/function.h"
#include "config/rows/title.h"
#include "core/singleton/game_parts.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/heads/head_net_mgr.h"
#include "game/heads/photo_upload.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/head_config_mgr.h"
#include "proto/title.h"

using Item = HeadDataMgr::Item;
using Items = HeadDataMgr::Items;
using ResDef::FuncType;

namespace {
// For changes of frames, bubbles and titles: they strengthen plants.
void TellChange() {
  // Plants come first, so whoever hears the event finds this update done. There must be a player:
  // the callers return early without one.
  CurPlayer()->PlantDataMgr->UpdatePlantAttrData();
  GameEvent::Get<IRoleStyleSettingUI>().UpdateHeadInfo();
}

// Whether the head is for the body of the player who is logged in.
bool FitsPlayer(const PlayerHeadItemParam& head) {
  uint8_t body = CurPlayer() ? static_cast<uint8_t>(CurPlayer()->BodyType) : 0;
  return head.m_headConfig && (head.m_headConfig->Sex == 0 || head.m_headConfig->Sex == body);
}
bool IsDue(const Item& item) { return !item->IsActive() && item->IsCanActive(); }
bool AnyIsDue(const Items& items) { return std::any_of(items.begin(), items.end(), IsDue); }

// A page lists what the player may see, and also what its table hides, once he owns it or could.
bool IsListed(const Item& item) {
  // An ID of 0 means that the item has no row, so an entry the table doesn't know stays off the
  // page.
  return item->ID() != 0 && (item->CanShow() || item->IsActive() || item->IsCanActive());
}
Items Listed(const Items& all) {
  Items listed;
  std::copy_if(all.begin(), all.end(), std::back_inserter(listed), IsListed);
  return listed;
}

// Finds the item or makes it, so rows and server entries meet in one object whichever comes first.
// Only a new item joins `inOrder`, which keeps that list free of duplicates and in order of
// creation.
Item& ItemOf(Dict<uint32_t, Item>& all, HeadUIType type, uint32_t id, Items* inOrder = nullptr) {
  Item& item = all[id];
  if (item) return item;
  item = MakeRef<PlayerHeadItemParam>(type, id);
  if (inOrder) inOrder->push_back(item);
  return item;
}
}  // namespace

bool HeadDataMgr::OnInit() {
  Features().OnLoginData.Add<&HeadDataMgr::OnLoginData>(this);
  return true;
}

void HeadDataMgr::OnRoleLogout() {
  for (auto* items : {&m_DicPlayerHeadFrames, &m_DicPlayerChatFrames, &m_DicPlayerTitleFrames}) items->Clear();
  for (auto* items : {&m_DicPlayerHeadIcons, &m_DicPlayerCustomHeadIcons}) items->Clear();
  for (Items* items : {&m_headIconList, &m_showHeadIconList, &m_showHeadIconFrames, &m_showHeadChatFrames,
                       &m_listChatFrame, &m_listTitleFrame}) {
    items->clear();
  }
  m_headInfoRes = nullptr;
  GetWearTitleID = 0;
  IsStyleBtnRedViewedOnce = false;
}

// --- what there is

void HeadDataMgr::OnLoginData() {
  // Rows first: RefreshHeadIconList picks heads by the Sex in their row and passes over those
  // without one.
  AddMissing();
  RefreshHeadIconList();
}

// Adds an entry for each row of the tables. Entries that the server has told of already stay.
void HeadDataMgr::AddMissing() {
  for (Ptr<const ResDef::HeadConfig> row : HeadTables().DicHeadCfg()) {
    // The key joins head and sex, so one HeadID can have an item for each sex.
    uint64_t key = HeadConfigMgr::HeadKey(row->HeadID, row->Sex);
    Item& item = m_DicPlayerHeadIcons[key];
    if (!item) item = MakeRef<PlayerHeadItemParam>(HeadUIType::Head_IconPage, key);
    item->m_headConfig = row;
  }
  for (Ptr<const ResDef::HeadFrameConfig> row : HeadTables().DicHeadFrameCfg()) {
    auto id = static_cast<uint32_t>(row->HeadFrameID);
    ItemOf(m_DicPlayerHeadFrames, HeadUIType::head_BorderPage, id)->m_headFrameConfig = row;
  }
  for (Ptr<const ResDef::ChatFrameConfig> row : HeadTables().DicChatFrameCfg()) {
    auto id = static_cast<uint32_t>(row->ChatFrameID);
    ItemOf(m_DicPlayerChatFrames, HeadUIType::Chat_IconPage, id, &m_listChatFrame)->m_chatFrameConfig = row;
  }
  for (Ptr<const ResDef::TitleConfig> row : HeadTables().DicTitleFrameCfg()) {
    ItemOf(m_DicPlayerTitleFrames, HeadUIType::Title_IconPage, row->TitleID, &m_listTitleFrame)->m_titleConfig =
        row;
  }
}

void HeadDataMgr::RefreshHeadIconList() {
  // Rebuilt from the tables' heads alone, so photos drop out until TakePhotos appends them again.
  m_headIconList.clear();
  for (const auto& [key, head] : m_DicPlayerHeadIcons) {
    if (FitsPlayer(*head)) m_headIconList.push_back(head);
  }
  GetShowPlayerIconList();
}

// --- what the server tells. Without a login it would be nobody's.

void HeadDataMgr::UpdatePlayerHeadInfo(const Ref<net::CSGetHeadInfoRes>& reply) {
  if (!CurPlayer()) return;
  TakeHeads(reply);
  TakeFrames(*reply);
}

void HeadDataMgr::UpdataPlayerHeadInfo(const Ref<net::CSGetHeadInfoRes>& reply) {
  if (!CurPlayer()) return;
  TakeHeads(reply);
  // Takes hidden heads out of the full list itself; in UpdatePlayerHeadInfo only the shown list
  // leaves them out. Photos must follow TakeHeads, which rebuilds the list without them, and
  // TakeFrames is last because it raises the event.
  std::erase_if(m_headIconList, [](const Item& head) { return !head->CanShow(); });
  if (!IsBlockCustomHead) TakePhotos(*reply);
  TakeFrames(*reply);
}

void HeadDataMgr::TakeHeads(const Ref<net::CSGetHeadInfoRes>& reply) {
  // Kept whole, as it also says what is worn: GetCurUseHeadParamByType and IsCurUseHeadIcon read
  // it later.
  m_headInfoRes = reply;
  for (const auto& entry : Entries(reply->HeadList, reply->HeadCnt)) {
    Item head = GetHeadItemParam(static_cast<int32_t>(entry->HeadID), entry->Sex);
    // A head without an item is passed over; its entry creates none.
    if (head) head->m_headEntry = entry;
  }
  RefreshHeadIconList();
}

void HeadDataMgr::TakePhotos(const net::CSGetHeadInfoRes& reply) {
  m_DicPlayerCustomHeadIcons.Clear();
  auto newPhoto = [](uint64_t id) { return MakeRef<PlayerHeadItemParam>(HeadUIType::Head_IconPage, id, true); };
  for (const auto& entry : Entries(reply.PhotoList, reply.PhotoCnt)) {
    Item& photo = m_DicPlayerCustomHeadIcons[entry->GID];
    if (!photo) photo = newPhoto(entry->GID);
    photo->m_photoEntry = entry;
    m_headIconList.push_back(photo);
  }
  if (!m_DicPlayerCustomHeadIcons.Empty()) return;
  // A placeholder for the case of no photo at all. It is in the list only, so looking up the worn
  // photo in the dictionary doesn't find it.
  Item none = newPhoto(WXFakeCustomHeadId);
  none->m_photoEntry = MakeRef<net::CSPhotoEntry>();
  none->m_photoEntry->IsVerified = 1;
  m_headIconList.push_back(none);
}

void HeadDataMgr::TakeFrames(const net::CSGetHeadInfoRes& reply) {
  for (const auto& entry : Entries(reply.HeadFrameList, reply.HeadFrameCnt)) {
    ItemOf(m_DicPlayerHeadFrames, HeadUIType::head_BorderPage, entry->HeadFrameID)->m_headFrameEntry = entry;
  }
  for (const auto& entry : Entries(reply.ChatFrameList, reply.ChatFrameCnt)) {
    ItemOf(m_DicPlayerChatFrames, HeadUIType::Chat_IconPage, entry->ChatFrameID, &m_listChatFrame)
        ->m_chatFrameEntry = entry;
  }
  // After the entries and before the lists: items that the reply has just created need their rows,
  // or IsListed would drop them for their ID of 0.
  AddMissing();
  m_showHeadIconFrames = Listed(ListHeadFrame());
  m_showHeadChatFrames = Listed(m_listChatFrame);
  TellChange();
}

void HeadDataMgr::UpdataPlayerTitleInfo(const Ref<net::CSTitleDataNotify>& notify) {
  if (!notify || !CurPlayer()) return;
  GetWearTitleID = notify->WearTitleID;
  for (uint32_t i = 0; i < notify->TitleListLen; ++i) {
    const Ref<net::CSTitleEntry>& entry = notify->TitleList[i];
    Ptr<const ResDef::TitleConfig> row = HeadTables().GetTitleFrameCfg(entry->TitleID);
    // Leaves out titles without a row; the others get both row and entry here, so this doesn't
    // depend on OnLoginData having run.
    if (!row) continue;
    Item& title = ItemOf(m_DicPlayerTitleFrames, HeadUIType::Title_IconPage, entry->TitleID, &m_listTitleFrame);
    title->m_titleConfig = row;
    title->m_titleEntry = entry;
  }
  TellChange();
}

// --- lists

const Items& HeadDataMgr::GetShowPlayerIconList() {
  // Worked out anew in a member: the list behind the returned reference changes with the next call
  // or refresh, so copy it to keep it.
  m_showHeadIconList = m_headIconList;
  std::erase_if(m_showHeadIconList, [](const Item& head) { return !head->CanShow(); });
  return m_showHeadIconList;
}
Items HeadDataMgr::ListHeadFrame() const {
  Items frames;
  for (const auto& [id, frame] : m_DicPlayerHeadFrames) frames.push_back(frame);
  return frames;
}

void HeadDataMgr::SortList(Items& list) const {
  using Place = std::tuple<bool, bool, bool, bool, bool, uint32_t, uint32_t>;
  std::vector<std::pair<Place, Item>> places;  // each item is asked once: some look into the bag
  for (const Item& item : list) {
    // False sorts before true, so each wish is negated: worn, photo, owned, red point, unlocked,
    // then SortID and ID. If neither is worn or a photo, an owned item with SortID 9 comes before
    // an unowned one with 1, as the third flag decides before the number is reached.
    places.emplace_back(Place(!IsCurUseHeadIcon(*item), !item->m_isCustom, !item->IsActive(), !item->CheckRed(),
                              !item->IsUnlock(), item->SortID(), item->ID()),
                        item);
  }
  std::stable_sort(places.begin(), places.end(), [](auto& a, auto& b) { return a.first < b.first; });
  for (size_t i = 0; i < places.size(); ++i) list[i] = places[i].second;
}

Items HeadDataMgr::FilterList(const Items& titles) const {
  constexpr int32_t kAlways = 0;
  constexpr int32_t kWithItem = 1;
  Items seen;
  std::copy_if(titles.begin(), titles.end(), std::back_inserter(seen), [](const Item& title) {
    // Owned titles are seen whatever their row says. The others need DisplayType 0, or 1 together
    // with the item; with a 2, for example, a title stays hidden until it is owned.
    if (title->IsActive()) return true;
    if (!title->m_titleConfig) return false;
    int32_t shown = title->m_titleConfig->DisplayType;
    return shown == kAlways || (shown == kWithItem && title->HasItemOfTitle());
  });
  return seen;
}

// --- single ones

Item HeadDataMgr::GetHeadItemParam(int32_t headID, uint8_t sex) const {
  return m_DicPlayerHeadIcons.Get(HeadConfigMgr::HeadKey(headID, sex));
}
Item HeadDataMgr::Find(HeadUIType type, uint32_t id) const {
  if (!CurPlayer()) return nullptr;
  switch (type) {
    case HeadUIType::Head_IconPage:
      return GetHeadItemParam(static_cast<int32_t>(id), static_cast<uint8_t>(CurPlayer()->BodyType));
    case HeadUIType::head_BorderPage: return m_DicPlayerHeadFrames.Get(id);
    case HeadUIType::Chat_IconPage: return m_DicPlayerChatFrames.Get(id);
    case HeadUIType::Title_IconPage: return m_DicPlayerTitleFrames.Get(id);
    default: return nullptr;
  }
}
bool HeadDataMgr::CanActiveItem(HeadUIType type, uint32_t id) const {
  Item item = Find(type, id);
  return item && IsDue(item);
}
bool HeadDataMgr::IsActiveItem(HeadUIType type, uint32_t id) const {
  Item item = Find(type, id);
  return item && item->IsActive();
}

Item HeadDataMgr::GetCurUseHeadParamByType(HeadUIType type) const {
  if (!m_headInfoRes) return nullptr;
  const net::CSGetHeadInfoRes& worn = *m_headInfoRes;
  switch (type) {
    case HeadUIType::Head_IconPage:
      // HeadID 0 means that no table head is worn, and the photo is looked up instead. Titles end
      // in the default, as the worn one comes with a notice of its own, in GetWearTitleID.
      return worn.HeadID != 0 ? GetHeadItemParam(static_cast<int32_t>(worn.HeadID), worn.Sex)
                              : m_DicPlayerCustomHeadIcons.Get(worn.CurrPhotoGID);
    case HeadUIType::head_BorderPage: return m_DicPlayerHeadFrames.Get(worn.HeadFrameID);
    case HeadUIType::Chat_IconPage: return m_DicPlayerChatFrames.Get(worn.ChatFrameID);
    default: return nullptr;
  }
}
bool HeadDataMgr::IsCurUseHeadIcon(const PlayerHeadItemParam& param) const {
  if (!m_headInfoRes) return false;
  const net::CSGetHeadInfoRes& worn = *m_headInfoRes;
  switch (param.m_headImgSelectPageType) {
    case HeadUIType::Head_IconPage:
      // Photos and heads share a page but not their numbers: a photo's id is compared with
      // CurrPhotoGID, a head's with the key of head and sex.
      return param.m_id == (param.m_isCustom
                                ? worn.CurrPhotoGID
                                : HeadConfigMgr::HeadKey(static_cast<int32_t>(worn.HeadID), worn.Sex));
    case HeadUIType::head_BorderPage: return param.m_id == worn.HeadFrameID;
    case HeadUIType::Chat_IconPage: return param.m_id == worn.ChatFrameID;
    case HeadUIType::Title_IconPage: return param.m_id == GetWearTitleID;
    default: return false;
  }
}

// --- red points

bool HeadDataMgr::HaveCanActiveIcon() const {
  // Heads go by IsUnlock, not by IsCanActive as the other kinds do, and only those in the player's
  // list count.
  return std::any_of(m_headIconList.begin(), m_headIconList.end(),
                     [](const Item& head) { return !head->IsActive() && head->IsUnlock(); });
}
bool HeadDataMgr::HaveCanActiveFrame() const { return AnyIsDue(ListHeadFrame()); }
bool HeadDataMgr::HaveCanActiveChatIcon() const { return AnyIsDue(m_listChatFrame); }
bool HeadDataMgr::HaveCanActiveTitleIcon() const { return AnyIsDue(m_listTitleFrame); }

bool HeadDataMgr::CheckRoleHeadRedPoint() const {
  auto isOpen = [](FuncType function) { return FuncOpenMgr::Instance().CheckFuncOpen(function); };
  constexpr auto kBackground = ResDef::FashionType::BgFashionType;
  // Each kind counts only while its function is open, so a closed one raises no dot even if
  // something is due. Frames and bubbles share one function.
  if (isOpen(FuncType::FUNC_TYPE_ROLE_DECORATION) && (HaveCanActiveFrame() || HaveCanActiveChatIcon()))
    return true;
  if (isOpen(FuncType::FUNC_TYPE_ROLE_BG) && CurPlayer() &&
      CurPlayer()->FashionData->CheckAllCanActiveFashionByType(kBackground)) {
    return true;
  }
  return isOpen(FuncType::FUNC_TYPE_TITLE) && HaveCanActiveTitleIcon();
}

// --- what they give to plants

namespace {
// One body for three kinds of row: `row` names the member to read, and each row type needs
// ExtraAttrTarget and ExtraAttr. An item gives something only if it has a row, the row's target
// isn't 0, and the player owns it.
template <class Row>
void GiveAll(const Items& items, Ptr<const Row> PlayerHeadItemParam::*row, const PlantAttrSources::Give& give) {
  for (const Item& item : items) {
    Ptr<const Row> config = (*item).*row;
    if (config && config->ExtraAttrTarget != 0 && item->IsActive()) {
      give({config->ExtraAttrTarget, 0, 0, config->ExtraAttr});
    }
  }
}
}  // namespace

void AddLookRedPoints();  // look_red_points.cpp

void InGame_game_heads() {
  using Give = PlantAttrSources::Give;
  AddSystem<HeadDataMgr, KZPHeadImageMgr>();
  AddModule<HeadNetMgr>();
  AddLookRedPoints();
  Features().OnPlayerSexChange = [] { HeadDataMgr::Instance().RefreshHeadIconList(); };
  // Each source reads its list when it is called, not when it is added, so a new entry counts the
  // next time attributes are worked out.
  PlantAttrSources::Add(PlantAttrSource::Titles, [](const PlantDataMgr&, const Give& give) {
    GiveAll(HeadDataMgr::Instance().ListTitleFrame(), &PlayerHeadItemParam::m_titleConfig, give);
  });
  PlantAttrSources::Add(PlantAttrSource::HeadFrames, [](const PlantDataMgr&, const Give& give) {
    GiveAll(HeadDataMgr::Instance().ListHeadFrame(), &PlayerHeadItemParam::m_headFrameConfig, give);
  });
  PlantAttrSources::Add(PlantAttrSource::ChatFrames, [](const PlantDataMgr&, const Give& give) {
    GiveAll(HeadDataMgr::Instance().ListChatFrame(), &PlayerHeadItemParam::m_chatFrameConfig, give);
  });
}
