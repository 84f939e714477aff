// Where the program is: taken cheaply (addresses only), and turned into text only when somebody reads it.
#pragma once

#include <string>

class StackTrace {
 public:
  StackTrace();  // that of the place where the object is made
  // One function a line; functions are named only in programs that export their symbols.
  std::string Text() const;

 private:
  void* m_frames[24];
  int m_count;
};
