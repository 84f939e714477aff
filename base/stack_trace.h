// Where the program is: taken cheaply (addresses only), turned into text when somebody reads it.
#pragma once

#include <string>

class StackTrace {
 public:
  StackTrace();  // of the place where it is made
  // One function a line; functions are named only in programs that export their symbols.
  std::string Text() const;

 private:
  void* m_frames[24];
  int m_count;
};
