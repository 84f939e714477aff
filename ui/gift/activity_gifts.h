// The offers of an activity as a list: what is sold out comes last.
//
//   m_gifts = CreateWidget<GiftList>(m_scrollGifts->GetNode());
//   ShowGifts(*m_gifts, ActivityType::ACTIVITY_TYPE_DAY_GIFT);
#pragma once

#include <functional>

#include "ui/gift/gift_tile.h"

// `style`: for tiles that differ from the usual ones.
void ShowGifts(GiftList& list, ResDef::ActivityType activity, const std::function<void(GiftTile&)>& style = {});
