// Writes the sine and tangent tables of the battle: fix64_lut FILE. The build runs it once and compares the file
// with the one checksum that all clients and the server share, so another maths library can't slip in another
// entry.
#include <cmath>
#include <cstdint>
#include <fstream>
#include <iostream>
#include <string>

namespace {

constexpr int32_t kLast = 205886;  // the entry of a quarter turn
constexpr double kQuarterTurn = 1.5707963267948966;
constexpr int64_t kLargest = INT64_MAX - 1;

template <class N>
void Append(std::string& bytes, N value) {
  for (int shift = sizeof(N) * 8 - 8; shift >= 0; shift -= 8) bytes += static_cast<char>(value >> shift);
}

double Sine(int32_t entry) { return std::sin(entry * kQuarterTurn / kLast); }

// The number as raw fixed-point value: 32 bits after the point, rounded to nearest.
int64_t Fixed(double value) { return static_cast<int64_t>(std::floor(value * 4294967296.0 + 0.5)); }

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::cerr << "usage: fix64_lut FILE\n";
    return 2;
  }
  std::string bytes;
  Append(bytes, kLast + 1);
  Append(bytes, kLast + 1);
  for (int32_t i = 0; i <= kLast; ++i) Append(bytes, Fixed(Sine(i)));
  // The quotient of two sines is exact enough near a quarter turn, where the tangent function is not.
  for (int32_t i = 0; i < kLast; ++i) Append(bytes, Fixed(Sine(i) / Sine(kLast - i)));
  Append(bytes, kLargest);

  std::ofstream file(arguments[1], std::ios::binary);
  file << bytes;
  file.close();
  if (!file) std::cerr << "can't write " << arguments[1] << "\n";
  return file ? 0 : 1;
}
