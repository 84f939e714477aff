// Shows the small pictures that one large picture holds in rows, one after another.
#pragma once

#include "engine/ui/sprite.h"

class AnimatedTextureUV : public Sprite {
 public:
  static void Fields(auto&& visit) {
    using A = AnimatedTextureUV;
    Sprite::Fields(visit);
    visit(Field{"uvAnimationTileX", &A::uvAnimationTileX}, Field{"uvAnimationTileY", &A::uvAnimationTileY},
          Field{"frameMax", &A::frameMax}, Field{"framesPerSecond", &A::framesPerSecond});
  }
  int32_t uvAnimationTileX = 8, uvAnimationTileY = 4;
  int32_t frameMax = 32;
  float framesPerSecond = 10;

  int32_t Frame() const;  // the index of the small picture that is shown now
  void OnEnable() override;
  void Draw(const Spot& spot) override;

 private:
  double m_startTime = 0;
};
