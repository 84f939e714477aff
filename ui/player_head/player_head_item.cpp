/*
 * Fills the head widget from several kinds of player record. Each SetValue overload reduces its
 * record to a head key, a body type and a frame id, which end in ShowHead and ShowFrame. ShowFrame
 * keeps the frame's row and whether it is the default one, so RefreshFestivalIcon can redraw from
 * those two fields without the record. The level is stored first and written to its text only by
 * ActiveLevel(true).
 */
#include "ui/player_head/player_head_item.h"

#include "base/format.h"
#include "config/rows/title.h"
#include "game/event/ICommUI.h"
#include "game/event/chat_base_data.h"
#include "game/heads/head_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/other_player_data.h"
#include "game/player/player_head_info.h"
#include "game/tables/head_config_mgr.h"
#include "proto/role.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/festival_theme_change_helper.h"
#include "ui/style/ui_common_cfg.h"

namespace {
constexpr int32_t kDefaultHead = 1001;
constexpr int32_t kDefaultFrame = 8001;
constexpr int32_t kWoman = 2;

// A photo gets key 0, which SetHead takes as no picture of the table.
uint64_t KeyOf(const PlayerHeadInfo& head) { return head.IsCustom ? 0 : head.HeadID; }
}  // namespace

void PlayerHeadItem::BindMemberProperty() {
  SetGiveLikeActive(false);
  SetRedPoint(false);
  ActiveLevel(false);
}

void PlayerHeadItem::RegisterEvent() {
  // The handler needs no argument, as it draws from the frame that ShowFrame stored last.
  AddUIEvent<&PlayerHeadItem::RefreshFestivalIcon>(ICommUI_Event::OnActivityOpenChg);
}

void PlayerHeadItem::SetValue(const Ref<net::CSRoleBaseShowData>& role, bool showLevel) {
  m_roleBaseShowData = role;
  m_roleID = role->RoleID;
  m_worldID = static_cast<uint32_t>(role->WorldID);
  m_uin = role->Uin;
  m_roleName = role->RoleName;
  SetContact(role, showLevel);
}

// Ids, name and the kept record stay as they were, so after SetValue for role 5 and SetContact for
// role 6, RoleID() is still 5.
void PlayerHeadItem::SetContact(const Ref<net::CSRoleBaseShowData>& role, bool showLevel) {
  m_roleLevel = role->Level;
  // Head 0 must reach SetHead as 0 and not as a key made with HeadSex. The common picture then
  // follows the player's own Sex.
  SetHead(role->Head != 0 ? HeadConfigMgr::HeadKey(role->Head, role->HeadSex) : 0, role->Sex);
  SetFrame(role->HeadFrame);
  ActiveLevel(showLevel);
}

// This stores the level without showing it. Whoever wants it calls ActiveLevel(true) afterwards.
void PlayerHeadItem::SetValue(const PlayerData& player) {
  m_roleID = player.roleid;
  m_worldID = player.WorldID;
  m_uin = player.SvrUin;
  m_roleName = player.roleName;
  m_roleLevel = player.Level();
  SetHead(KeyOf(*player.HeadInfo), static_cast<int32_t>(player.BodyType));
  SetFrame(player.HeadInfo->HeadFrameiD);
}

void PlayerHeadItem::SetValue(const OtherPlayerData& player) {
  m_roleID = player.roleid;
  m_worldID = static_cast<uint32_t>(player.WorldID);
  m_roleName = player.roleName;
  m_roleLevel = player.Level;
  SetHead(KeyOf(*player.HeadInfo), static_cast<int32_t>(player.BodyType));
  SetFrame(player.HeadInfo->HeadFrameiD);
}

void PlayerHeadItem::SetValue(const ChatBaseData& player) {
  m_roleID = player.roleId;
  m_worldID = player.WorldID;
  m_uin = player.Uin;
  m_roleName = player.roleName;
  m_roleLevel = player.level;
  SetHead(player.IsCustom ? 0 : player.HeadID, player.bodyType);
  SetFrame(player.HeadFrameiD);
}

void PlayerHeadItem::SetSelfValue() {
  if (CurPlayer()) SetValue(*CurPlayer());
}

// Without a login a custom head is shown as the common woman. A choice that isn't custom and has
// no row keeps the old picture, since ShowHead ignores null, but the grey is still taken off.
void PlayerHeadItem::SetHeadImg(const Ref<PlayerHeadItemParam>& head) {
  if (!head) return;
  int32_t body = CurPlayer() ? static_cast<int32_t>(CurPlayer()->BodyType) : kWoman;
  head->m_isCustom ? SetHead(0, body) : ShowHead(head->m_headConfig);
  SetIconGray(false);
  SetFrame(head);
}

void PlayerHeadItem::SetFrame(const Ref<PlayerHeadItemParam>& frame) {
  if (frame) ShowFrame(frame->m_headFrameConfig, static_cast<int64_t>(frame->m_id));
}
void PlayerHeadItem::SetFrame(int32_t frameId) {
  // 0 means that the player has no frame, which is no fault of the table.
  ShowFrame(frameId != 0 ? HeadTables().GetHeadFrameCfg(frameId) : nullptr, frameId);
}

// Key 0 and a key without a fitting row both end at head 1001 for this sex, so an unknown head 99
// of a woman shows the same picture as none.
void PlayerHeadItem::SetHead(uint64_t key, int32_t bodyType) {
  HeadConfigMgr& heads = HeadTables();
  const auto sex = static_cast<uint8_t>(bodyType);
  auto head = key != 0 ? heads.GetWornHeadCfg(key, sex) : nullptr;
  if (!head) head = heads.GetHeadCfgById(kDefaultHead, sex);
  ShowHead(head);
  SetSex(bodyType);
}

void PlayerHeadItem::ShowHead(Ptr<const ResDef::HeadConfig> head) {
  if (!head) return;
  UISpriteHelper::SetSprite(m_imgIcon, head->Icon);
  SetIconScale(head->Scale);
  SetIconLocalPos({head->OffsetX, head->OffsetY, 0});
}

void PlayerHeadItem::ShowFrame(Ptr<const ResDef::HeadFrameConfig> frame, int64_t id) {
  m_headFrameConfig = frame;
  // A missing row counts as default whatever the id. Frame 8001 is default too but keeps its row,
  // so its own icon is drawn.
  m_isDefaultFrame = !frame || id == kDefaultFrame;
  RefreshFestivalIcon();
}

void PlayerHeadItem::RefreshFestivalIcon() {
  // Just one of the two images is active, and only that one gets a picture. Without a row, the
  // picture it already has is the one checked for a festival.
  m_imgDefaultbiankuang->SetActive(m_isDefaultFrame);
  m_imgBiankuang->SetActive(!m_isDefaultFrame);
  Handle<Image> image = m_isDefaultFrame ? m_imgDefaultbiankuang : m_imgBiankuang;
  m_headFrameConfig ? FestivalThemeChangeHelper::SetSpriteFestivalThemeActTexture(image, m_headFrameConfig->Icon)
                    : FestivalThemeChangeHelper::CheckImageChangeFestivalTexture(image);
}

void PlayerHeadItem::SetIconScale(float scale) { m_imgIcon->GetNode()->Scale = {scale, scale, scale}; }

void PlayerHeadItem::ActiveSex(bool isActive) {
  if (m_imgSex) m_imgSex->SetActive(isActive);
}
void PlayerHeadItem::SetSex(int32_t bodyType) {
  UISpriteHelper::SetSprite(m_imgSex, UICommonCfg::GetSexIcon(bodyType));
}

// The text isn't touched while hidden, so m_roleLevel must be set before this is called with true.
void PlayerHeadItem::ActiveLevel(bool isActive) {
  m_goLvNode->SetActive(isActive);
  if (isActive) m_textLv->SetText(Format("{0}", m_roleLevel));
}

void PlayerHeadItem::SetGiveLikeActive(bool isActive) {
  Features().OfferLike(isActive ? m_roleBaseShowData : nullptr);
}

void PlayerHeadItem::OnClickClickIconBtn() {
  if (m_isCanClick) m_clickAction();
}
