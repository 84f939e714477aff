#include "features/battle/merge_board/wish_pool.h"

#include "battle/board/battle_wish_item_mgr.h"
#include "battle/entity/visual_records.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/battle_item.h"
#include "config/rows/plant.h"
#include "core/util/vq_zunda_util.h"
#include "engine/effects/clips.h"
#include "engine/frame/clock.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/tips.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using BattleCore::BattlePlayer;
using BattleCore::PlayerWishSuccParam;

namespace {

constexpr std::string_view kMask = "jn_0", kRunning = "fight_xyc_card1", kStopped = "fight_xyc_card2";
constexpr const char *kEnter = "Enter", *kExit = "Exit";

// Seconds for the reels: they run equally fast at every speed of the battle, but stand still while it does.
float Step() { return Clock::Scale() > 0 ? Clock::UnscaledDelta() : 0; }

Routine Wait(float seconds) {
  for (float time = 0; time < seconds; time += Step()) co_await NextFrame();
}

}  // namespace

void WishItem::SetIcon(std::string_view icon, float baseScale, bool setNativeSize) {
  UISpriteHelper::SetSprite(m_imgIcon, icon, setNativeSize);
  m_baseScale = baseScale;
  SetScale(1);
}

// Explains the pool, and what one, two or three equal plants mean.
struct BattleWishPoolTip : Bound<BattleWishPoolTip, BattleWishPoolTipView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
};

WishStops DrawWishStops(int32_t hits, int32_t won, int32_t plants, const std::function<int32_t(int32_t)>& draw) {
  constexpr int32_t kReels = 3, kTries = 100;
  WishStops stops;
  int32_t given = 0;
  for (int32_t reel = 0; reel < kReels; ++reel) {
    int32_t target = hits - given >= kReels - reel ? won : plants > 1 ? draw(plants - 1) : 0;
    if (target == won && given < hits) {
      stops.target[reel] = won;
      stops.hit[reel] = true;
      ++given;
      continue;
    }
    const auto isTaken = [&] {
      const auto end = stops.target.begin() + reel;
      return target == won || std::find(stops.target.begin(), end, target) != end;
    };
    for (int32_t i = 0; i < kTries && isTaken(); ++i) target = (target + 1) % std::max(plants, 1);
    stops.target[reel] = target;
  }
  return stops;
}

// --- Life

void BattleWishPoolWidget::BindMemberProperty() {
  m_itemWish->SetActive(false);
  m_goRoll->SetActive(true);
  m_goFinal->SetActive(false);
  m_animData = m_go->Get<BattleWishPoolAnimData>();
  m_animator = m_go->Get<Clips>();
  m_catAnimator = m_goCat->Get<Clips>();
  m_lines = {Line{m_tfLine0Mask, m_tfLine0, m_tfLLineEff, m_imgLLineBg, {}, {}, {}},
             Line{m_tfLine1Mask, m_tfLine1, m_tfMLineEff, m_imgMLineBg, {}, {}, {}},
             Line{m_tfLine2Mask, m_tfLine2, m_tfRLineEff, m_imgRLineBg, {}, {}, {}}};
}

void BattleWishPoolWidget::RegisterEvent() {
  using L = IBattleLogicEvent_Event;
  AddUIEvent<&BattleWishPoolWidget::RefreshChip>(L::OnChipChange);
  AddUIEvent<&BattleWishPoolWidget::RefreshChip>(L::OnFreeWishSucc);
  AddUIEvent<&BattleWishPoolWidget::WishItemSucc>(L::WishItemSucc);
  AddUIEvent<&BattleWishPoolWidget::ForgetWish>(L::AfterBattleStart);  // each stage counts its frames anew
}

void BattleWishPoolWidget::OnCreate() {
  BattleSys::Instance().Offers.IsWishPoolRolling = false;
  if (const BattlePlayer* player = OwnBattlePlayer()) {
    for (int32_t plant : player->m_plantMgr->GetAllFightPlantID()) m_actorIdList.push_back(plant);
  }
  std::vector<SlotLineCreateParam<WishItem>> reels;
  for (const Line& line : m_lines) {
    SlotLineCreateParam<WishItem>& reel = reels.emplace_back();
    reel.Owner = this;
    reel.CenterTrans = line.content;
    reel.Prefab = m_itemWish;
    reel.SlotItemHeight = m_itemWish->Size().y;
    reel.ShowCount = 3;
    reel.OneTurnSlotCount = static_cast<int32_t>(m_actorIdList.size());
    reel.OnSlotItemShow = [this](const SlotItem<WishItem>& slot) { ShowSlot(slot); };
    reel.GetDeltaTime = &Step;
    reel.Direction = SlotLineDirection::Down;
  }
  m_machine.emplace(reels);
  m_machine->RandomPos();
  RefreshChip();
}

void BattleWishPoolWidget::OnDestroy() {
  StopRolling();
  StopCloseAnim();
  m_machine.reset();
}

void BattleWishPoolWidget::Refresh() {
  constexpr uint32_t kEffectWishPool_Enter = 78;
  StopCloseAnim();
  Reset();
  if (m_animator) m_animator->SetTrigger(kEnter);
  if (m_catAnimator) m_catAnimator->SetTrigger(kEnter);
  Replay(m_enterEff, kEffectWishPool_Enter, m_staticEffTrans);
}

void BattleWishPoolWidget::SetVisibleState(bool isVisible) {
  if (isVisible) return;
  StopRolling();
  StopCloseAnim();
  StopEffects();
}

void BattleWishPoolWidget::StopEffects() {
  for (Handle<UIEffectGo>* effect : {&m_enterEff, &m_exitEff, &m_getEff}) {
    if (*effect) (*effect)->SetActive(false);
  }
  for (Line& line : m_lines) {
    for (Handle<UIEffectGo>* effect : {&line.running, &line.hit, &line.notHit}) {
      if (*effect) (*effect)->SetActive(false);
    }
  }
}

void BattleWishPoolWidget::StopRolling() {
  StopCoroutine(std::exchange(m_taskRunCor, nullptr));
  StopCoroutine(std::exchange(m_taskFinCor, nullptr));
  if (!m_machine) return;
  m_machine->StopTask();
  m_machine->ForceNearAlignPos();
}

void BattleWishPoolWidget::StopCloseAnim() {
  StopCoroutine(std::exchange(m_closeCor, nullptr));
  BattleSys::Instance().Offers.IsWishPoolRolling = false;
}

// Back to how the pool looks while it waits for a wish.
void BattleWishPoolWidget::Reset() {
  BattleSys::Instance().Offers.IsWishPoolRolling = false;
  StopRolling();
  SetLineBgAndMaskScale(1, 1);
  m_goFinal->SetActive(false);
  m_goRoll->SetActive(true);
  m_btnWish->SetActive(true);
  SetCenterMaskIcon();
  SetLinePictures(kRunning);
  m_stops = {};
  ScaleSlots(1);
  StopEffects();
}

// --- Wishing

bool BattleWishPoolWidget::CanWish() const {
  const BattlePlayer* player = OwnBattlePlayer();
  return player && (player->m_wishItemMgr->CanFreeWish() || ShownBattle().CheckBattleChipEnough());
}

void BattleWishPoolWidget::RefreshChip() {
  constexpr int32_t kForFree = 21001058, kWish = 21001059;
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player) return;
  const bool isFree = player->m_wishItemMgr->CanFreeWish();
  m_goCost->SetActive(!isFree);
  m_textWish->SetText(TextConfigMgr::GetText(isFree ? kForFree : kWish));
  m_textCost->SetText(std::to_string(player->m_wishItemMgr->WishRequireChip()));
}

bool BattleWishPoolWidget::HasJustWished() const { return ShownBattle().CurFrameId() < m_nextWish; }

// Two taps within one frame of the battle are one. In a team the button stays until the relay has answered: there
// those of a second are one.
void BattleWishPoolWidget::OnClickWishBtn() {
  constexpr int32_t kTooFewChips = 21001057;
  if (HasJustWished()) return;
  if (CanWish()) {
    const int32_t frames = ShownBattle().IsInRelayBattle() ? ShownBattle().FixedFps() : 2;
    m_nextWish = ShownBattle().CurFrameId() + static_cast<uint32_t>(frames);
    return ShownBattle().WishItems();
  }
  if (!ShownBattle().IsChipEnoughToWish()) ShowTip(kTooFewChips);
}

void BattleWishPoolWidget::OnClickTipBtn() { UISys::Mgr().ShowWindowAsync<BattleWishPoolTip>(); }

void BattleWishPoolWidget::OnClickCloseBtn() {
  constexpr int32_t kSysSoundCloseXuYuan = 228;
  if (m_closeCor) return;
  m_closeCor = StartCoroutine("BattleWishPoolWidgetCloseAnim", CloseAnim(this));
  AudioSys::GameMgr().PlayAudioEffect(kSysSoundCloseXuYuan);
}

Routine BattleWishPoolWidget::CloseAnim(BattleWishPoolWidget* self) {
  constexpr uint32_t kEffectWishPool_Exit = 79;
  constexpr float kStep = 0.33f;
  Replay(self->m_exitEff, kEffectWishPool_Exit, self->m_staticEffTrans);
  co_await WaitSeconds(kStep);
  if (self->m_animator) self->m_animator->SetTrigger(kExit);
  co_await WaitSeconds(kStep);
  BattleSys::Instance().Offers.IsWishPoolRolling = false;
  self->m_closeCor = nullptr;  // the pool stops what still runs when it is hidden
  self->PublishRecord();
  GameEvent::Get<IBattleUI>().HideBattleWishPoolWidget();
}

bool BattleWishPoolWidget::IsWinHidden() const {
  const bool isRolling = m_go->Active() && BattleSys::Instance().Offers.IsWishPoolRolling;
  return HasJustWished() || (isRolling && !m_strRecord.empty());
}

void BattleWishPoolWidget::PublishRecord() {
  if (!m_strRecord.empty()) GameEvent::Get<IBattleUI>().OnWishRecordChg(std::exchange(m_strRecord, {}));
}

void BattleWishPoolWidget::WishItemSucc(const PlayerWishSuccParam* wish) {
  constexpr int32_t kWon = 20100024, kRecord = 21001060;
  if (BattleSys::Instance().Offers.IsWishPoolRolling) {  // the second of two quick wishes
    PublishRecord();
    Reset();
  }
  m_btnWish->SetActive(false);
  const auto item = BattlePlantCfgMgr::Instance().GetItemCfg(wish->itemID);
  const int32_t plantId = item ? static_cast<int32_t>(item->LinkPlantID) : 0;
  const auto plant = PlantTables().GetPlantConfig(plantId);
  if (!plant) return Reset();
  ShowPlants();
  const std::string icon = PlantTables().GetPlantViewIcon(plantId, wish->mergeLv);
  UISpriteHelper::SetSprite(m_imgReward, icon.empty() ? kMask : icon);
  m_textFinal->SetText(G::R(kWon, plant->Name, wish->mergeLv));
  const std::string colour = UICommonCfg::GetQualityLightColorText(static_cast<int32_t>(plant->Quality));
  m_strRecord = G::R(kRecord, colour, plant->Name, wish->mergeLv) + "\n";
  StartReels(*wish, plantId);
}

void BattleWishPoolWidget::StartReels(const PlayerWishSuccParam& wish, int32_t plantId) {
  constexpr uint32_t kEffectWishPool_Line = 80;
  const auto found = std::find(m_actorIdList.begin(), m_actorIdList.end(), plantId);
  const int32_t won = found == m_actorIdList.end() ? 0 : static_cast<int32_t>(found - m_actorIdList.begin());
  m_stops = DrawWishStops(wish.sameSlotNum, won, static_cast<int32_t>(m_actorIdList.size()),
                          [](int32_t count) { return VqZundaUtil::RandomRangeInt(0, count); });
  const BattleWishPoolAnimData& data = *m_animData;
  const float stable[] = {data.StableTime1, data.StableTime2, data.StableTime3};
  std::vector<SlotLineRunTaskParam> tasks;
  for (int32_t i = 0; i < SlotLineNum; ++i) {
    SlotLineRunTaskParam& task = tasks.emplace_back();
    task.FirstStageTime = data.IncreSpeedTime + stable[i];
    task.FirstStageSpeedFunc = [&data](float time) {
      return time > data.IncreSpeedTime
                 ? data.MaxIncreSpeed
                 : data.MaxIncreSpeed * data.FirstStageSpeedCurve.Evaluate(time / data.IncreSpeedTime);
    };
    task.FinalStageTime = data.FinalStageTime;
    task.TargetSlotIndex = m_stops.target[i];
    task.OnCompleted = [this](int32_t line, const SlotLineRunTaskParam& done) {
      OnLineStopped(line, done.TargetSlotIndex);
    };
    Replay(m_lines[i].running, kEffectWishPool_Line, m_lines[i].effects);
  }
  const float all = tasks.back().FirstStageTime + tasks.back().FinalStageTime;
  m_taskRunCor = StartCoroutine("BattleWishPoolWidgetRunCor", Run(this, all));
  BattleSys::Instance().Offers.IsWishPoolRolling = true;
  m_machine->StartFixTimeSpeedTask(tasks, [this] { OnMachineTaskCompleted(); });
}

// --- The reels

// Shows the plants at their highest merge level. They appear with the first wish.
void BattleWishPoolWidget::ShowPlants() {
  m_iconList.clear();
  for (int32_t plant : m_actorIdList) {
    const int32_t highest = PlantTables().GetItemMaxMergeLv(plant);
    m_iconList.push_back(PlantTables().GetPlantViewIcon(plant, highest));
  }
  for (const auto& reel : m_machine->GetSlotLines()) {
    for (const SlotItem<WishItem>& slot : reel->Cells()) ShowSlot(slot);
  }
  SetCenterMaskIcon();
}

void BattleWishPoolWidget::ShowSlot(const SlotItem<WishItem>& slot) const {
  const size_t index = m_iconList.empty() ? 0 : static_cast<size_t>(slot.SlotIndex) % m_iconList.size();
  if (m_iconList.empty() || m_iconList[index].empty()) return slot.Item->SetIcon(kMask, 1, false);
  slot.Item->SetIcon(m_iconList[index], PlantTables().GetPlantWishPoolScale(m_actorIdList[index]), false);
}

// Hides the plants in the middle until the next wish.
void BattleWishPoolWidget::SetCenterMaskIcon() {
  const float near = m_itemWish->Size().y / 2;
  for (const auto& reel : m_machine->GetSlotLines()) {
    for (const SlotItem<WishItem>& slot : reel->Cells()) {
      if (std::abs(slot.Item->m_go->GetRect()->Anchored.y) <= near) slot.Item->SetIcon(kMask, 1, false);
    }
  }
}

void BattleWishPoolWidget::OnLineStopped(int32_t line, int32_t target) {
  m_lines[line].background->SetSprite(kStopped);
  m_machine->GetSlotLines()[line]->Reset(target);
}

void BattleWishPoolWidget::OnMachineTaskCompleted() {
  SetLineBgAndMaskScale(1, 1);
  for (Line& line : m_lines) {
    if (line.running) line.running->SetActive(false);
  }
  m_taskFinCor = StartCoroutine("BattleWishPoolWidget", ShowReward(this));
}

void BattleWishPoolWidget::ShowHits() {
  constexpr uint32_t kEffectWishPool_Hit = 81, kEffectWishPool_Not_Hit = 82;
  for (size_t i = 0; i < m_lines.size(); ++i) {
    Line& line = m_lines[i];
    m_stops.hit[i] ? Replay(line.hit, kEffectWishPool_Hit, line.effects)
                   : Replay(line.notHit, kEffectWishPool_Not_Hit, line.effects);
  }
}

// The reels bend while they run, and the plants in the middle grow when all reels have stopped.
Routine BattleWishPoolWidget::Run(BattleWishPoolWidget* self, float seconds) {
  const BattleWishPoolAnimData& data = *self->m_animData;
  bool hasHit = false;
  for (float time = 0; time < seconds; time += Step()) {
    if (!hasHit && time > seconds - data.AheadPlayHitEff) {
      hasHit = true;
      self->ShowHits();
    }
    self->SetLineBgAndMaskScale(data.LineBgScaleXCurve.Evaluate(time / seconds),
                                data.LineBgScaleYCurve.Evaluate(time / seconds));
    co_await NextFrame();
  }
  while (!self->m_taskFinCor) co_await NextFrame();
  for (float time = 0; time < data.SlotPlantScaleTime; time += Step()) {
    self->ScaleCenters(data.SlotPlantScaleCurve.Evaluate(time / data.SlotPlantScaleTime));
    co_await NextFrame();
  }
  self->ScaleCenters(0);
}

Routine BattleWishPoolWidget::ShowReward(BattleWishPoolWidget* self) {
  constexpr uint32_t kEffectWishPool_Get = 83;
  const BattleWishPoolAnimData& data = *self->m_animData;
  Node* reward = self->m_imgReward->GetNode();
  co_await Wait(data.WaitShowFinalTime);
  self->m_textFinal->SetActive(false);
  reward->Scale = {};
  self->m_goFinal->SetActive(true);
  Replay(self->m_getEff, kEffectWishPool_Get, self->m_tfGetEff);
  co_await Wait(data.WaitShowRewardTime);
  self->m_textFinal->SetActive(true);
  self->PublishRecord();
  self->SetLinePictures(kRunning);
  for (float time = 0; time < data.RewardAnimTime;) {
    time += Step();
    reward->Scale = Vec3(1, 1, 1) * data.SlotPlantScaleCurve.Evaluate(time / data.RewardAnimTime);
    co_await NextFrame();
  }
  co_await Wait(data.WaitCloseDur);
  self->m_taskFinCor = nullptr;  // Reset stops what still runs
  self->Reset();
  if (!self->CanWish()) self->OnClickCloseBtn();
}

void BattleWishPoolWidget::SetLineBgAndMaskScale(float x, float y) {
  const bool isFlat = x == 0 || y == 0;
  for (const Line& line : m_lines) {
    line.background->GetNode()->Scale = line.mask->Scale = {x, y, 1};
    line.content->Scale = isFlat ? Vec3(1, 1, 1) : Vec3(1 / x, 1 / y, 1);  // the plants keep their size
  }
}
void BattleWishPoolWidget::ScaleSlots(float scale) {
  for (const auto& reel : m_machine->GetSlotLines()) {
    for (const SlotItem<WishItem>& slot : reel->Cells()) slot.Item->SetScale(scale);
  }
}
void BattleWishPoolWidget::ScaleCenters(float scale) {
  for (const auto& reel : m_machine->GetSlotLines()) reel->GetCenterItem().Item->SetScale(scale);
}
void BattleWishPoolWidget::SetLinePictures(std::string_view picture) {
  for (const Line& line : m_lines) line.background->SetSprite(picture);
}

void RegisterWishPool() {
  RegisterComponent<BattleWishPoolAnimData>();
  RegisterWindows<BattleWishPoolTip>();
}
