#include "base/format.h"
#include "config/rows/duel.h"
#include "config/rows/model.h"
#include "features/battle/hud/ao_shu_skill_item.h"
#include "features/challenges/duel/duel_windows.h"
#include "features/challenges/grid_line_up/tech_level_button.h"
#include "game/event/IBattleUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/tables/pvp_config_mgr.h"
#include "proto/duel.h"
#include "proto/plant.h"
#include "proto/role.h"
#include "proto/spell.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/window/open_window.h"

void PvpStrategyUI::UpdateUI(const net::CSNotifyPvpDuelFightEntry& lineUp,
                             const net::CSPvpDuelMatchEntry& opponent) {
  const net::CSRoleBaseShowData& player = *opponent.BaseShowData;
  m_textName->SetText(player.RoleName);
  CreateWidgetByType<UIActorWidget>(m_tfPlayerNode)
      ->UpdatePlayerModel(static_cast<ResDef::RoleBodyType>(player.Sex), player.ClothID, player.GunID);
  ShowPlants(lineUp);
  ShowSpells(lineUp);
  ShowTechLevel(m_techSum, m_btnTechAdd, m_textTechLv);
}

// A plant whose cell lies beyond the board has only a card.
void PvpStrategyUI::ShowPlants(const net::CSNotifyPvpDuelFightEntry& lineUp) {
  const auto plants = Entries(lineUp.PlantList, lineUp.PlantCnt);
  m_goEmpty->SetActive(plants.empty());
  Handle<PlantBoard> board = CreateWidget<PlantBoard>(m_itemBoard);
  board->ShowMap(PvpChallengeData().FightPlanData->GetEmbattleMapID());
  ShowAll(m_plantCards, plants, m_tfPlantNode, m_itemPlant, [&](auto& card, auto& plant) {
    m_techSum += plant->Level;
    card.RefreshData(plant->ItemID, 0);
    card.SetTechLvTxtManually(plant->Level);
    board->Place(plant->ItemID, plant->GridIdx);
  });
}

void PvpStrategyUI::ShowSpells(const net::CSNotifyPvpDuelFightEntry& lineUp) {
  auto slots = Entries(lineUp.XianFaSlotList, lineUp.XianFaSlotCnt);
  std::erase_if(slots, [](const auto& slot) { return slot->XianFaID == 0; });
  ShowAll(m_spells, slots, m_tfAoshuNode, m_itemAoshu, [&](AoShuSkillItem& item, auto& slot) {
    item.Init(static_cast<int32_t>(slot->XianFaID));
    item.BindClickEvent<&PvpStrategyUI::TapSpell>(this);
  });
}
void PvpStrategyUI::TapSpell(Handle<AoShuSkillItem> spell) { OpenWindow("AoShuDetailsUI", {spell->AoShuID(), 0}); }
void PvpStrategyUI::OnClickTechAddBtn() { GameEvent::Get<IPvpUI>().ShowPvpTechDetailUI(m_techSum); }

// --- technology

void PvpTechDetailItem::Init(const ResDef::PvpDuelTechShowConfig& config, bool isActive) {
  const auto shown = [=](const std::string& text) { return isActive ? Colored(House::Enough, text) : text; };
  UISpriteHelper::SetSprite(m_imgTech, config.Icon);
  m_imgActive->SetActive(isActive);
  m_textDesc->SetText(config.ConditionDesc);
  m_textAttr1->SetText(shown(config.AddDesc1));
  m_textAttr2->SetText(shown(config.AddDesc2));
  m_textLv->SetText(G::R(texts::kLevel, config.Lv));
}

void PvpTechDetailUI::RegisterEvent() { AddUIEvent<&PvpTechDetailUI::Close>(IBattleUI_Event::CloseAllBattleUI); }
void PvpTechDetailUI::Init(int32_t logicType, int32_t techLevel) {
  const auto& rows = PvpConfigMgr::Instance().GetTechShowCfgs(logicType);
  const auto reached = PvpConfigMgr::Instance().GetActiveTechShowConfig(logicType, techLevel);
  int32_t highest = 0, place = 0;
  for (int32_t i = 0; i < rows.Count(); ++i) {
    highest = std::max(highest, rows[static_cast<size_t>(i)]->TechLv);
    if (rows[static_cast<size_t>(i)] == reached) place = i;
  }
  m_textLevel->SetText(G::R(21150126, techLevel, highest));
  auto* list = CreateWidget<UILoopListViewWidget<PvpTechDetailItem>>(m_scrollReward->GetNode()).Get();
  list->ShowAll(rows, [reached](PvpTechDetailItem& item, auto row) { item.Init(*row, row == reached); });
  if (place != 0) list->LoopRectView->MovePanelToItemIndex(place);
}
