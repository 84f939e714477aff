// Leads the lines of a beam from one place to another: straight, or in an arc over the board. Both ends glide to
// their places in the battle.
#pragma once

#include <vector>

#include "engine/scene/node.h"

class LineRenderTransformBinder {
 public:
  // `smoothSeconds`: the time in which an end glides to a new place, however far that is; 0: at once.
  void Create(Vec3 source, Vec3 dest, float smoothSeconds);
  void AddTrans(Handle<Node> effect);
  void UseCurveLine(float heightOffset, int32_t segments);
  void ChangeHE() { m_isSwapped = true; }  // swaps the ends of lines

  void SetTargetSourcePos(Vec3 place) { m_source.GoTo(place, m_smoothSeconds); }
  void SetTargetDestPos(Vec3 place) { m_dest.GoTo(place, m_smoothSeconds); }
  void UpdateTransformPos(float seconds);

 private:
  struct End {
    Vec3 now, target;
    float speed = 0;
    void GoTo(Vec3 place, float seconds);
    bool Update(float seconds);  // returns whether the lines have moved
  };
  void SetTransformPos();

  std::vector<Handle<Node>> m_effects;
  std::vector<Vec3> m_way;
  End m_source, m_dest;
  float m_smoothSeconds = 0;
  float m_heightOffset = 1;
  int32_t m_segments = 1;  // how many parts the arc has
  bool m_isSwapped = false;
};
