#include "features/main/screen/main_tab.h"

#include "config/rows/function.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/IPlantUI.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/red_point/red_points.h"
#include "proto/plant.h"
#include "ui/style/festival_theme_change_helper.h"

namespace {
bool IsOpen(ResDef::FuncType function) { return FuncOpenMgr::Instance().CheckFuncOpen(function); }
}  // namespace

void GameMainBtnBase::RegisterEvent() {
  AddUIEvent<&GameMainBtnBase::RefreshFestivalIcon>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&GameMainBtnBase::RefreshScale>(IFuncOpenLogic_Event::OnLeagueSystemOpen);
}

void GameMainBtnBase::Init(GameMainButton tab, FuncType function, Delegate<void(GameMainButton)> onClick) {
  Tab = tab;
  Function = function;
  m_onClick = std::move(onClick);
  FuncOpenMgr::Instance().AddTransform(static_cast<uint32_t>(function), m_btnClick->GetNode());
  ShowRedPoint(m_tfRed, function);
  m_cfg = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(function));
  if (m_cfg) {
    for (Handle<Text> name : {m_textUnselectName, m_textSelectName, m_textLockedName})
      name->SetText(m_cfg->FuncNameID);
  }
  RefreshFestivalIcon();
  RefreshOpenState();
}

void GameMainBtnBase::OnDestroy() {
  FuncOpenMgr& functions = FuncOpenMgr::Instance();
  auto type = static_cast<uint32_t>(Function);
  if (functions.GetTransform(type) == m_btnClick->GetNode()) functions.RemoveTransform(type);
}

void GameMainBtnBase::RefreshFestivalIcon() {
  if (!m_cfg) return;
  FestivalThemeChangeHelper::SetSpriteFestivalThemeActTexture(m_imgUnselectIcon, m_cfg->FuncIcon);
  FestivalThemeChangeHelper::SetSpriteFestivalThemeActTexture(m_imgLockedIcon, m_cfg->FuncIcon);
  FestivalThemeChangeHelper::SetSpriteFestivalThemeActTexture(m_imgSelectIcon, m_cfg->FuncSelectIcon);
}

void GameMainBtnBase::RefreshOpenState() {
  bool isOpen = IsOpen(Function);
  m_goUnlockNode->SetActive(isOpen);
  m_goLockedNode->SetActive(!isOpen);
  if (Function == FuncType::FUNC_TYPE_LEAGUE) m_go->SetActive(isOpen);
}

void GameMainBtnBase::SetSelectState(GameMainButton shown) {
  m_isSelected = shown == Tab;
  m_goSelect->SetActive(m_isSelected);
  m_imgSelectIcon->SetActive(m_isSelected);
  m_textSelectName->SetActive(m_isSelected);
  m_imgUnselectIcon->SetActive(!m_isSelected);
  m_textUnselectName->SetActive(!m_isSelected);
  RefreshScale();
}

// Seven tabs have less room than six.
void GameMainBtnBase::RefreshScale() {
  bool areSeven = IsOpen(FuncType::FUNC_TYPE_LEAGUE);
  float scale = m_isSelected ? (areSeven ? 0.92f : 1.0f) : (areSeven ? 0.85f : 0.9f);
  m_go->Scale = {scale, scale, 1};
}

void GameMainBtnPlant::RegisterEvent() {
  GameMainBtnBase::RegisterEvent();
  RefreshOn<&GameMainBtnPlant::AskPlants>(IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                          IPlantUI_Event::RefreshPlayerPlantData,
                                          IPlantUI_Event::RefreshFightPlantData);
  RefreshSoon<&GameMainBtnPlant::AskPlants>();
}

void GameMainBtnPlant::AskPlants() {
  if (!CurPlayer()) return;
  bool canRaise = CurPlayer()->PlantDataMgr->IsShowPlantUpLvRedPoint(net::PlantType::PLANT_TYPE_NORMAL);
  if (std::exchange(m_canRaise, canRaise) != canRaise) ResendGuideEvent(m_isWanted);
}

void GameMainBtnPlant::ResendGuideEvent(bool isWanted) {
  m_isWanted = isWanted;
  auto target = Delegate<Handle<Node>()>::Fn(this, [this] { return m_go; });
  GameEvent::Get<IGuideLogicEvent>().OnLvUpPlantStateChg(isWanted && m_canRaise, target);
}

void GameMainBtnPlant::OnDestroy() {
  GameMainBtnBase::OnDestroy();
  GameEvent::Get<IGuideLogicEvent>().OnLvUpPlantStateChg(false, {});
}
