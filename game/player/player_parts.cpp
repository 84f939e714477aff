/*
 * Keeps the fashion that a player owns and wears and the emojis that he has and uses, as server
 * messages tell them. Fashion is merged by ID, and its type and quality are read from the config
 * table at each query instead of being stored.
 */
#include "game/player/player_parts.h"

#include <algorithm>

#include "game/tables/config_managers.h"
#include "proto/fashion.h"
#include "proto/guide.h"

static Ptr<const ResDef::FashionConfig> RowOf(uint32_t fashionId) {
  return FashionConfigMgr::Instance().GetFashionConfig(fashionId);
}

void PlayerFashionData::UpdateFashionData(const Ref<net::CSFashionData>& data, bool) {
  if (!data) return;
  for (int32_t i = 0; i < data->FashionCount; ++i) {
    const net::CSFashionEntry& entry = *data->FashionList[i];
    auto id = static_cast<uint32_t>(entry.FashionID);
    // Being listed makes a piece owned. One that is taken off has to come again with IsWear 0, or
    // it stays worn here.
    m_all[id] = {id, true, entry.IsWear != 0};
  }
}

uint32_t PlayerFashionData::GetWearingFashionIdByFashionType(int32_t type) const {
  for (const auto& [id, fashion] : m_all) {
    auto row = fashion.IsWorn ? RowOf(id) : nullptr;
    if (row && row->FashionType == type) return id;
  }
  return 0;
}

List<uint32_t> PlayerFashionData::GetFashionsOfType(int32_t type) const {
  List<uint32_t> found;
  for (const auto& [id, fashion] : m_all) {
    auto row = RowOf(id);
    // Pieces without a row are dropped here, which lets the sort below use RowOf without a check.
    if (row && row->FashionType == type) found.push_back(id);
  }
  std::stable_sort(found.begin(), found.end(),
                   [](uint32_t a, uint32_t b) { return RowOf(a)->Quality > RowOf(b)->Quality; });
  return found;
}

void EmojiDataMgr::UpdateEmojiData(const Ref<net::CSNotifyEmojiData>& data) {
  // Other values of Total add to the list instead of replacing it.
  if (data->Total == 1) m_hasEmojiList.clear();
  for (uint32_t i = 0; i < data->EmojiCnt; ++i) m_hasEmojiList.push_back(data->EmojiList[i]);
}

void EmojiDataMgr::UpdateUsingData(const Ref<net::CSNotifyUsingEmojiData>& data) {
  constexpr uint32_t kPlaces = 1;
  m_useEmojiList.clear();
  // Of three emojis sent just the first is kept; with none sent the list stays empty.
  for (uint32_t i = 0; i < std::min(data->UsingEmojiCnt, kPlaces); ++i) {
    m_useEmojiList.push_back(data->UsingEmojiList[i]);
  }
}
