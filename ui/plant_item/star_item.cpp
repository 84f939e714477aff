/*
 * Draws one star and runs its two delayed effects on separate timers.
 */
#include "ui/plant_item/star_item.h"

#include "ui/look/ui_sprite_helper.h"

void StarItem::OnDestroy() { DestroyUIEffect(m_goPetStar); }

void StarItem::SetStarIcon(std::string_view name) { UISpriteHelper::SetSprite(m_go->Get<Image>(), name); }

void StarItem::UpdateItem(Ptr<const ResDef::StarQualityConfig> cfg, bool isGray, int32_t index, bool animate) {
  constexpr float kBetween = 0.1f;
  if (!cfg) return;
  SetStarIcon(isGray ? cfg->StarGrayIcon : cfg->StarIcon);
  if (!animate) return;
  // An earlier wait must not end inside the new one and show the star too soon. Index 3 stays
  // hidden for 0.3 seconds.
  EndTimer(m_gameTimer);
  Show(false);
  m_gameTimer = After<&StarItem::Appear>("StarItem", static_cast<float>(index) * kBetween);
}

void StarItem::Appear() { Show(true); }

void StarItem::CreatePetUpStarSuccessEffect(Delegate<void()> callback, float delay) {
  constexpr uint32_t kStarUp = 380;
  // The member holds a single effect, so the former one goes before its handle is overwritten.
  DestroyUIEffect(m_goPetStar);
  EndTimer(m_goPetStarTimer);
  m_goPetStarTimer = After("StarItem.Up", delay, [this, callback] {
    m_goPetStar = CreateUIEffect(kStarUp, m_tfEffect);
    callback();
  });
}
