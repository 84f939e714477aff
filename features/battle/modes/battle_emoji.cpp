#include "features/battle/modes/battle_emoji.h"

#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "client/actor/actor_manager.h"
#include "client/battle/core/battle_core_sys.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "game/chat/chat_config_mgr.h"
#include "game/chat/emoji.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/battle_report.h"
#include "ui/window/ui_sys.h"

using ResDef::FuncIdDef;

static constexpr float kFrame = 0.1f;  // each picture of an emoji

void BattleEmojiItem::RegisterEvent() {
  AddUIEvent<&BattleEmojiItem::OnSelect>(IBattleUI_Event::OnSelectEmojiInBattle);
}

void BattleEmojiItem::Init(EmojiRow row) {
  Row = row;
  m_richEmoji->UpdateLabel(row->FormatStr);
  m_richEmoji->UpdateFrameStrideTime(kFrame);
  m_textContent->SetText(TextConfigMgr::GetText(row->ChatTextID));
}

void BattleEmojiUI::OnCreate() {
  constexpr float kSeconds = 0.3f;
  const auto& rows = ChatConfigMgr::Instance().GetBattleEmojiList();
  ShowAll(m_listEmojiItem, rows, m_tfEmojiNode, m_itemEmoji, [&](BattleEmojiItem& item, auto& row) {
    item.Init(row);
    item.BindClickEvent<&BattleEmojiUI::OnClickEmoji>(this);
  });
  m_rectContent->Scale = {0, 0, 1};
  Tween::Scale(m_rectContent.Get(), {1, 1, 1}, kSeconds).Curve(Ease::OutBack).Unscaled().Start();
}

// The picker closes once the server has passed the emoji on.
void BattleEmojiUI::OnClickEmoji(Handle<BattleEmojiItem> item) {
  constexpr int32_t kTooFast = 20360025;
  if (Clock::UnscaledTime() < m_freeAt) return ShowTip(kTooFast);
  m_freeAt = Clock::UnscaledTime() + ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::BattleEmjioCD);
  BattleEmojiNetMgr::Instance().SendBattleEmojiGifReq(item->Row->GifID);
}

void BattleEmojiShowItem::RegisterEvent() {
  AddUIEvent<&BattleEmojiShowItem::RefreshData>(IBattleUI_Event::OnUpdateBattleRoleEmojiShow);
}

// The bubbles of other players hang below them.
void BattleEmojiShowItem::SetPlayer(bool isSelf) {
  m_isSelf = isSelf;
  m_rectImgBg->Scale = {1, isSelf ? 1.0f : -1.0f, 1};
}

void BattleEmojiShowItem::RefreshData(Ref<net::CSBattleZoneNotifyGif> gif) {
  constexpr float kFade = 0.3f, kLonger = 0.2f;
  if (!CurPlayer() || (gif->RoleID == CurPlayer()->roleid) != m_isSelf) return;
  PlaceAbove(gif->RoleID);
  ChatConfigMgr& chat = ChatConfigMgr::Instance();
  const EmojiRow picture = chat.GetBattleEmojiCfgByGifId(gif->GifID);
  const EmojiRow any = chat.GetMultiplayerExpressionConfig(gif->GifID);  // other emoji have only their words
  m_goRichTxtGroup->SetActive(picture != nullptr);
  if (picture) m_richEmoji->UpdateLabel(picture->FormatStr);
  m_richEmoji->UpdateFrameStrideTime(kFrame);
  m_textContent->SetText(any ? TextConfigMgr::GetText(any->ChatTextID) : "");
  CanvasGroup& group = m_go->GetOrAdd<CanvasGroup>();
  const float stays = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::PVEEmojiDisplayInterval) + kLonger;
  Tween::Cancel(m_go.Get());
  Show(true);
  group.Alpha = 0;
  Tween::Fade(&group, 1, kFade).Start();
  Tween::Value(m_go.Get(), 1, 0, kFade,
               Delegate<void(float)>::Fn(&group, [&group](float alpha) { group.Alpha = alpha; }))
      .Delay(kFade + stays)
      .Unscaled()
      .Done(Delegate<void()>::Fn(this, [this] { Show(false); }))
      .Start();
}

void BattleEmojiShowItem::PlaceAbove(uint64_t roleId) {
  const Vec3 own(115, 160), others(-105, -110);
  const Handle<GameActor> hero = ActorManager::Instance().GetPlayerActorByPlayerId(roleId);
  if (!hero) return;
  m_go->SetWorldPosition(UISys::Instance().ConvertToUISpace(hero->DisplayRoot().WorldPosition()));
  m_go->SetPosition(m_go->Position() + (m_isSelf ? own : others));
}

void BattleTeamUIWidget::OnCreate() {
  const BattleCoreSys& core = ShownBattle();
  if (!core.Logic() || !core.IsMultiPlayerBattle()) return;
  const auto& players = core.Logic()->Context().playerMgr->Players();
  ShowAll(m_emojiShowItems, players.Items(), m_tfEmojiNode, [&](auto& bubble, auto& player) {
    bubble.SetPlayer(CurPlayer() && player->PlayerID == CurPlayer()->roleid);
    bubble.Show(false);
  });
}

void BattleTeamUIWidget::OnClickChatBtn() { GameEvent::Get<IBattleUI>().OnShowBattleEmojiUI(0); }
