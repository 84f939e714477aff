// The plant that the player keeps from his last battle: a reel with the plants of the board stops at it.
#include "battle/frame/battle_context.h"
#include "client/battle/core/battle_core_sys.h"
#include "engine/effects/clips.h"
#include "engine/motion/tween.h"
#include "features/battle/after/after_battle.h"
#include "features/battle/after/after_battle_ui.h"
#include "features/battle/merge_board/merge_item.h"
#include "game/benefit/benefits.h"
#include "game/data/keep_skill_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ImonthlyCard.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/save/save_records.h"
#include "game/tables/battle_config_managers.h"
#include "game/text/text_config_mgr.h"
#include "proto/battle_request.h"
#include "proto/battle_run.h"
#include "ui/button/ui_button.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

namespace {
using BattleCore::BattleItemData;
using BattleCore::BattleItemType;
using Plant = Ref<BattleItemData>;

constexpr size_t kStopsAt = 32;  // the place on the reel that lies in the middle at the end
constexpr float kSpinSeconds = 4, kSmall = 0.8f;

bool IsWide(BattleItemData& plant) { return plant.GraphData().W > 2; }
bool IsHighPiece(BattleItemData& plant) { return !plant.IsPlant() && plant.GraphData().H > 2; }

}  // namespace

struct KeepBattlePlantUI : Bound<KeepBattlePlantUI, KeepBattlePlantUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    m_context.cfg = &ShownBattle().Config();
    m_rectContainer->Get<Clips>()->OnEvent.Add<&KeepBattlePlantUI::OnHit>(this);
  }
  void RegisterEvent() override {
    AddUIEvent<&KeepBattlePlantUI::OnMonthlyDataChange>(ImonthlyCard_Event::OnMonthlyDataChange);
  }
  void OnCreate() override {
    const Ref<net::CSNotifyBattleAfterData> data = KeepSkillDataMgr::Instance().GetKeepData();
    data ? Take(*data) : TakePreview();
    FillReel();
    KeepSkillDataMgr::Instance().ClearKeepData();
    m_isSkip = SavedSetting(SystemSaveData::keepBattlePlantAnim) > 0;
    m_imgGou->SetActive(m_isSkip);
    for (auto& [place, item] : m_curCanSelectDict) item->Show(place == 0);
  }
  void OnDestroy() override { GameEvent::Get<ICommUI>().OnKeepPlantUIClose(); }

  void OnClickTipBtn() {
    constexpr int32_t kTitle = 20470001, kContent = 20470002;
    GameEvent::Get<ICommUI>().ShowSamllTipUI(TextConfigMgr::GetText(kTitle), TextConfigMgr::GetText(kContent));
  }
  void OnClickStartBtn() {
    if (!std::exchange(m_isStart, true)) StartCoroutine("KeepBattlePlantUI", Spin(this));
  }
  void OnClickSkipBtn() {
    m_isSkip = !m_isSkip;
    m_imgGou->SetActive(m_isSkip);
    SaveSetting(SystemSaveData::keepBattlePlantAnim, m_isSkip);
  }
  void OnClickGetMoreBtn() {
    m_btnGetMore->SetActive(false);
    auto more = m_curCanSelectDict.find(1);
    if (more == m_curCanSelectDict.end()) return;
    more->second->Show(true);
    m_goBoom->SetActive(false);
    m_goBoom->SetPosition(m_tfAdPos->Position());
    m_goBoom->SetActive(true);
  }
  void OnClickGoMonthCardBtn() {
    constexpr uint32_t kMonthCardWay = 191;
    UIJumpMgr::Instance().JumpUI(kMonthCardWay);
  }
  void OnClickCloseBtn() {
    if (m_animDone) Close();
  }

 private:
  // None for a plant that the tables don't know.
  Plant Make(int32_t itemId, uint32_t mergeLv, std::optional<BattleItemType> type = {}) {
    if (!BattlePlantCfgMgr::Instance().GetItemCfg(itemId)) return nullptr;
    return MakeRef<BattleItemData>(m_context, itemId, static_cast<int32_t>(mergeLv), type);
  }
  void Take(const net::CSNotifyBattleAfterData& data) {
    const auto make = [this](const auto& of) {
      return Make(of->ItemID, of->MergeLv, BattleItemType(of->ItemType));
    };
    for (int32_t i = 0; i < data.GridPlantCnt; ++i) AddToReel(make(data.GridPlantList[i]));
    for (int32_t i = 0; i < data.SavePlantCount; ++i) Keep(i, make(data.SavePlantList[i]));
  }
  // The window was opened without a battle: it shows some plants of its own.
  void TakePreview() {
    constexpr int32_t kFirst = 201, kLast = 208, kLevel = 3;
    for (int32_t id = kFirst; id <= kLast; ++id) AddToReel(Make(id, kLevel));
    for (int32_t place : {0, 1}) Keep(place, Make(kFirst + place, kLevel));
    for (auto& [place, item] : m_curCanSelectDict) Resize(*item, IsHighPiece(item->Data()));
  }
  void AddToReel(const Plant& plant) {
    if (plant) m_board.push_back(plant);
  }
  void Keep(int32_t place, const Plant& plant) {
    if (!plant) return;
    auto item = CreateWidgetByPrefab<BattleMergeUIItem>(m_itemPlant, m_tfSelectItem);
    Fill(*item, plant);
    if (place == 1) item->m_go->SetWorldPosition(m_tfAdPos->WorldPosition());
    m_curCanSelectDict[place] = item;
  }
  static void Fill(BattleMergeUIItem& item, const Plant& plant) {
    item.SetData(plant);
    item.RefreshDisplay();
    item.DisableAttackRange();
  }
  static void Resize(BattleMergeUIItem& item, bool isSmall) {
    const float scale = isSmall ? kSmall : 1;
    item.m_go->Scale = {scale, scale, 1};
  }

  // Fills the reel with the plants of the board, again and again, and with the kept one where it stops.
  void FillReel() {
    const auto stop = m_curCanSelectDict.find(0);
    const Plant kept = stop != m_curCanSelectDict.end() ? Plant(&stop->second->Data()) : nullptr;
    if (m_board.empty() && kept) m_board.push_back(kept);
    if (m_board.empty()) return;
    size_t next = 0, place = 0;
    for (Node* slot : m_tfPlantContent->Children()) {
      const bool isStop = place++ == kStopsAt;
      if (!isStop && next >= m_board.size()) next = 0;
      const Plant plant = isStop ? kept : m_board[next];
      ++next;
      if (!plant) continue;
      auto item = CreateWidgetByPrefab<BattleMergeUIItem>(m_itemPlant, slot);
      Fill(*item, plant);
      Resize(*item, IsWide(*plant) || IsHighPiece(*plant));
    }
  }

  static Routine Spin(KeepBattlePlantUI* self) {
    if (!self->m_isSkip) {
      self->BeginSpin();
      co_await WaitSeconds(kSpinSeconds);
    }
    self->EndSpin();
  }
  void BeginSpin() {
    constexpr int32_t kSysSoundKeepBattlePlantScoll = 256;
    m_rectContainer->Get<Clips>()->SetTrigger("Start");
    m_goChangZhuPart->Get<Clips>()->SetTrigger("Start");
    const float way = m_tfPlantContent->Children()[kStopsAt]->Position().x;
    Tween::MoveLocalX(m_tfPlantContent.Get(), m_tfPlantContent->Position().x - way, kSpinSeconds)
        .Curve(Ease::OutCubic)
        .Start();
    UIButton::PlaySound(kSysSoundKeepBattlePlantScoll);
  }
  void EndSpin() {
    constexpr float kKept = 1.1f;
    m_animDone = true;
    ShowsNews();
    for (Handle<Node> gone : {m_goPlantScroll, m_goCenterLight, m_goChangZhuPart}) gone->SetActive(false);
    m_textTip->SetActive(false);
    m_btnSkip->SetActive(false);
    m_btnStart->SetActive(false);
    m_tfSelectItem->SetActive(true);
    m_tfSelectItem->Scale = {kKept, kKept, kKept};
    m_btnClose->SetActive(true);
    OnMonthlyDataChange();
    if (m_isSkip) ShowHit();
  }
  void OnHit(const std::string&) { ShowHit(); }
  void ShowHit() {
    constexpr int32_t kSsySoundKeepBattlePlantHit = 257;
    UIButton::PlaySound(kSsySoundKeepBattlePlantHit);
    m_goBoom->SetActive(true);
  }

  // A player with the great month card keeps a second plant.
  void OnMonthlyDataChange() {
    constexpr uint32_t kGreatCard = 2;
    if (!m_animDone) return;
    const bool hasCard = MonthlyCards().HaveBuyYueKa(kGreatCard);
    m_btnGetMore->SetActive(hasCard);
    const bool areCardsSold = FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_MONTHLY_CARD);
    m_btnGoMonthCard->SetActive(!hasCard && areCardsSold);
  }

  BattleCore::BattleContext m_context{30, 0};  // of a battle that is over: its plants are only shown
  std::vector<Plant> m_board;
  std::map<int32_t, Handle<BattleMergeUIItem>> m_curCanSelectDict;  // by the number of the kept plant
  bool m_isStart = false, m_animDone = false, m_isSkip = false;
};

void RegisterKeptPlant() { RegisterWindows<KeepBattlePlantUI>(); }
