#include "ui/plant_item/star_item.h"

#include "core/time/game_timer.h"
#include "ui/look/ui_sprite_helper.h"

void StarItem::OnDestroy() { DestroyUIEffect(m_goPetStar); }

void StarItem::SetStarIcon(std::string_view name) { UISpriteHelper::SetSprite(m_go->Get<Image>(), name); }

void StarItem::UpdateItem(Ptr<const ResDef::StarQualityConfig> cfg, bool isGray, int32_t index, bool animate) {
  constexpr float kBetween = 0.1f;
  if (!cfg) return;
  SetStarIcon(isGray ? cfg->StarGrayIcon : cfg->StarIcon);
  if (!animate) return;
  GameTimerMgr::Instance().DestroyTimer(m_gameTimer);
  Show(false);
  m_gameTimer = GameTimerMgr::Instance().CreateOnceTimer("StarItem", static_cast<float>(index) * kBetween,
                                                         GameTimerAction::Of<&StarItem::Appear>(this));
}

void StarItem::Appear() { Show(true); }

void StarItem::CreatePetUpStarSuccessEffect(Delegate<void()> callback, float delay) {
  constexpr uint32_t kStarUp = 380;
  DestroyUIEffect(m_goPetStar);
  GameTimerMgr::Instance().DestroyTimer(m_goPetStarTimer);
  m_goPetStarTimer =
      GameTimerMgr::Instance().CreateOnceTimer("StarItem.Up", delay, GameTimerAction::Fn(this, [this, callback] {
                                                 m_goPetStar = CreateUIEffect(kStarUp, m_tfEffect);
                                                 callback();
                                               }));
}
