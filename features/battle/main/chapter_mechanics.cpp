#include "features/battle/main/chapter_mechanics.h"

#include "client/battle/control/battle_sys.h"
#include "config/rows/chapter.h"
#include "game/tables/level_cfg_mgr.h"

Ptr<const ResDef::ChapterMechanicsConfig> MechanicsOfChapter() {
  const auto chapter = BattleSys::Instance().DataMgr.ShownChapter();
  if (!chapter || chapter->ChapterMcDescID == 0) return nullptr;
  const auto cfg = LevelTables().GetChapterMechanicsCfg(chapter->ChapterMcDescID);
  return cfg && !cfg->ChpaterMechanics[0].Name.empty() ? cfg : nullptr;
}

void BattleChapterMechanicsItem::Init(const ResDef::ChpaterMechanics& data) {
  m_imgIcon->SetSprite(data.Icon);
  m_textName->SetText(data.Name);
  m_textDesc->SetText(data.Desc);
}

void BattleChapterMechanicsUI::Init(const ResDef::ChapterMechanicsConfig& cfg, Vec3 button) {
  std::vector<const ResDef::ChpaterMechanics*> shown;
  for (const auto& each : cfg.ChpaterMechanics) {
    if (!each.Name.empty()) shown.push_back(&each);
  }
  ShowAll(m_itemList, shown, m_tfContent, m_itemMec, [&](auto& item, auto& each) { item.Init(*each); });
  constexpr float kEdges = 40, kGap = 10;
  float height = kEdges - kGap;
  for (const auto& item : m_itemList) height += item->m_go->Size().y + kGap;
  m_rectPanel->GetRect()->SizeDelta.y = height;
  m_rectPanel->SetPosition(m_rectContanier->World().Inverse(button) + Vec3(0, -80));  // below the button
}
