// The server's messages and the tables of both events have the same fields.
#pragma once

#include "features/events/celebrations/celebration.h"

template <class T>
CelebrationTheme ThemeOf(const T& told) {
  return {.Kind = told.Type,
          .Name = told.Name,
          .Icon = told.IconName,
          .Background = told.BGImage,
          .TimeBox = told.TimeBg,
          .Effect = told.EffectId,
          .Color = told.TitleColor,
          .Shadow = told.TitleShadowColor,
          .Outline = told.TitleOutLineColor,
          .Top = told.TitleTopColor,
          .Bottom = told.TitleBottomColor,
          .TimeColor = told.TimeColor};
}

template <class Row>
CelebrationEntry EntryOf(const Row& row, ResDef::FuncType redPoint) {
  const auto at = [](int32_t x, int32_t y) { return Vec2{static_cast<float>(x), static_cast<float>(y)}; };
  return {.Activity = static_cast<ResDef::ActivityType>(row.ActivityType),
          .Kind = row.Type,
          .Name = row.Name,
          .NameColor = row.NameColor,
          .NameOutline = row.NameOutlineColor,
          .Stand = row.ButtonBg,
          .Icon = row.ButtonIcon,
          .NameSize = static_cast<float>(row.NameSize),
          .Place = at(row.ButtonX, row.ButtonY),
          .NamePlace = at(row.NameX, row.NameY),
          .IconPlace = at(row.IconX, row.IconY),
          .NameTurn = row.NameRotation,
          .StandTurn = row.ButtonRotation,
          .IconTurn = row.IconRotation,
          .RedPoint = redPoint};
}
