// A bar that fills until a moment of the server's clock:
//
//   TimeBar::Show(m_sliderGrow, land->RipeTime, growSeconds);
//
// It goes on by itself. Without a length it is empty until then.
#pragma once

#include "engine/ui/slider.h"

class TimeBar : public Component {
 public:
  static void Show(Handle<Slider> slider, double until, double seconds);
  void Update() override;

 private:
  Handle<Slider> m_slider;
  double m_until = 0;
  double m_seconds = 0;
  bool m_isFull = false;
};
