// What a league looks like, and the positions of its members:
//
//   m_flag = CreateWidget<LeagueFlagItem>(m_itemFlag);           m_itemFlag = LeagueFlagItem in the layout
//   m_flag->Init(league->LeagueFlag, league->LeagueTotem, league->Level);
#pragma once

#include "ui/league/league_flag_ui.h"
#include "ui/window/ui_window_widget.h"

struct LeagueHelper {
  // What no table knows stays as it was. A totem has the colours of its flag: paint it again with another one.
  static void SetFlag(Handle<Image> image, int32_t flagId);
  static void SetTotem(Handle<Image> image, int32_t totemId, int32_t flagId);
  // Of a position (LEAGUE_POS): its plate, the small badge, and the colour of words on the plate.
  static std::string GetLeagueTitleImg(int32_t pos);
  static std::string GetLeagueTitleIcon(int32_t pos);
  static Color GetLeagueTitleColor(int32_t pos);
  // By the place in a ranking: the row's picture, and the plate with the place itself.
  static std::string GetLeagueRankBg(int32_t rank, bool isSelf);
  static std::string GetLeagueRankTitle(int32_t rank);
  // Of the names on a podium, by their place.
  static Color GetLeagueRankFontColor(int32_t rank);
  static Color GetRankRoleNameOutlineColor(int32_t rank);
};

struct LeagueFlagItem : Bound<LeagueFlagItem, LeagueFlagItemView, UIWindowWidget> {
  void Init(int32_t flagId, int32_t totemId, int32_t level, Delegate<void()> onTap = {});
  void OnClickLeagueFlagBtn() { m_call(); }

 private:
  Delegate<void()> m_call;
};
