// How the festival of the day looks. The server names a set of pictures and some colours; they dress all its
// pages:
//
//   UISpriteHelper::SetSprite(m_imgBg, FestivalPicture("ditiao2"));
//
// Colours are fields of HolidayActDataMgr::FestActCfg.
#pragma once

#include <string>
#include <string_view>

std::string FestivalPicture(std::string_view part);  // empty while there is no festival
