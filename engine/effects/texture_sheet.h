// A picture that holds many small ones in rows, which it shows one after another.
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

  int32_t Frame() const;  // the one that is seen now
  void OnEnable() override;
  void Draw(const Spot& spot) override;

 private:
  double m_startTime = 0;
};
