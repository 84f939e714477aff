/*
 * Brings a player to the ranking windows, so that each can be looked at by its sample name. The
 * table pairs a name, with a variant after the slash where one is needed, with a function that
 * opens the window and returns whether that worked. The general rankings are opened through an
 * event and waited for, while the races and the spending ranking are reached through their buttons
 * on the main screen.
 */
#include "base/number.h"
#include "core/service/upcalls.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "program/window_samples.h"
#include "proto/rank.h"

namespace {
using enum net::CSRankIDCommonList;

bool OpenRanking(SamplePlayer& player, net::CSRankIDCommonList ranking) {
  GameEvent::Get<IPlayerRankUI>().ShowPlayerRankUI(ranking, true, true);
  // The ranking may arrive after its window, so success means that its data can be found.
  return player.Until([=] { return GetRanking(ToInt(ranking)) != nullptr; });
}
// Opens the races as their button on the main screen does.
bool OpenRace(SamplePlayer& player) {
  QexUtil::ExcuteGM("race 302");  // other activities would close the races
  return player.TapMain(ResDef::FuncType::FUNC_TYPE_ACT_RANK);
}

const WindowSample kSamples[] = {
    {"PlayerRankUI", [](SamplePlayer& player) { return OpenRanking(player, RANKID_ROLE_FIGHT_VAL); }},
    {"PlayerRankUI/tower", [](SamplePlayer& player) { return OpenRanking(player, RANKID_ELEMENT_TOWER_WATER); }},
    {"ActRankUI", &OpenRace},
    {"ActRankUI/tasks",
     [](SamplePlayer& player) { return OpenRace(player) && player.TapText("ActRankUI", G::R(21001040)); }},
    {"ActRankGiftUI",
     [](SamplePlayer& player) { return OpenRace(player) && player.Tap("ActRankUI/m_rectContainer/m_btnGift"); }},
    {"ConsumptionRankUI",
     [](SamplePlayer& player) { return player.TapMain(ResDef::FuncType::FUNC_TYPE_CROSS_CONSUME_RANK); }},
    {"WXPlayerRankUI",
     [](SamplePlayer&) {
       // Nothing is waited for here, so true only says that the window was asked for.
       GameEvent::Get<IPlayerRankUI>().ShowWXPlayerRankUI(RANKID_NOMAL_CHAPTER);
       return true;
     }},
};
}  // namespace
