// When the next frame should begin. One that begins a little late doesn't put off all that follow: else a screen
// of the same rate would show a picture twice every few seconds, and whatever glides would halt there.
#pragma once

class Beat {
 public:
  double Next(double interval) const { return m_due + interval; }
  // Call it as soon as a frame begins. One that is early, or late by more than a frame, begins a new beat.
  void Take(double now, double interval) {
    m_due += interval;
    if (now < m_due || now > m_due + interval) m_due = now;
  }

 private:
  double m_due = 0;
};
