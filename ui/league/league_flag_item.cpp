/*
 * Picks pictures and colours for a league's flag, totem and positions, and for places in a
 * ranking. Flag and totem rows come from one config table and are told apart by the kind passed
 * with the id, while positions and ranks map to fixed sprite names and colours.
 * LeagueFlagItem::Init joins flag, totem, level and tap callback in one widget.
 */
#include "ui/league/league_flag_item.h"

#include "config/rows/league.h"
#include "game/tables/league_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/house.h"

static constexpr int32_t kFlag = 1, kTotem = 2;
static Color Parse(const std::string& colour) { return ReadColor(colour, {}); }

void LeagueHelper::SetFlag(Handle<Image> image, int32_t flagId) {
  if (const auto row = LeagueTables().GetLeagueFlagConfig(kFlag, flagId))
    UISpriteHelper::SetSprite(image, row->FlagIcon);
}
void LeagueHelper::SetTotem(Handle<Image> image, int32_t totemId, int32_t flagId) {
  if (const auto row = LeagueTables().GetLeagueFlagConfig(kTotem, totemId))
    UISpriteHelper::SetSprite(image, row->FlagIcon);
  // The two lookups don't depend on each other: an unknown totem keeps its old icon but still gets
  // the flag's gradient, and an unknown flag leaves the old gradient. The image must not be null
  // once the flag has a row, as its node is read here.
  if (const auto flag = LeagueTables().GetLeagueFlagConfig(kFlag, flagId))
    VqUIUitl::SetGradientColor(image->GetNode(), Parse(flag->GradientTop), Parse(flag->GradientBottom));
}

std::string LeagueHelper::GetLeagueTitleImg(int32_t pos) {
  return pos == 1 ? "gh_huizhang1" : pos == 2 ? "gh_huizhang2" : "gh_huizhang3";
}
std::string LeagueHelper::GetLeagueTitleIcon(int32_t pos) {
  // Position 2 gives gh_huizhang_B2; a position outside 1 to 3 gets a name without the B.
  return pos >= 1 && pos <= 3 ? "gh_huizhang_B" + std::to_string(pos) : "gh_huizhang3";
}
Color LeagueHelper::GetLeagueTitleColor(int32_t pos) {
  return pos == 1 ? "a46812"_rgb : pos == 2 ? "41538d"_rgb : "7e4d2a"_rgb;
}
std::string LeagueHelper::GetLeagueRankBg(int32_t rank, bool /*isSelf*/) {
  // The number at the end isn't the rank: rank 3 gives pz_G1_1, and what is neither 2 nor 3 gives
  // pz_G1_3.
  return rank == 2 ? "pz_G1_2" : rank == 3 ? "pz_G1_1" : "pz_G1_3";
}
std::string LeagueHelper::GetLeagueRankTitle(int32_t rank) {
  return rank == 2 ? "pz_N2_2" : rank == 3 ? "pz_N2_1" : "pz_N2_3v";
}
Color LeagueHelper::GetLeagueRankFontColor(int32_t rank) {
  return rank == 1 ? "ffe956"_rgb : rank == 2 ? "ebdaff"_rgb : "d1fdff"_rgb;
}
Color LeagueHelper::GetRankRoleNameOutlineColor(int32_t rank) {
  return rank == 2 ? "4e2e7d"_rgb : rank == 3 ? "413c72"_rgb : "833f15"_rgb;
}

void LeagueFlagItem::Init(int32_t flagId, int32_t totemId, int32_t level, Delegate<void()> onTap) {
  LeagueHelper::SetFlag(m_btnLeagueFlag->GetNode()->Get<Image>(), flagId);
  LeagueHelper::SetTotem(m_imgLeagueIcon, totemId, flagId);
  m_textLeagueLevel->SetText(std::to_string(level));
  m_call = std::move(onTap);
}
