/*
 * Measures the throughput of the cipher in both directions and of the checksum, each on one
 * megabyte in memory. The cipher works in place, so every pass starts from the result of the one
 * before.
 */
#include <benchmark/benchmark.h>

#include "core/cipher/crc32.h"
#include "core/cipher/fast_xxtea.h"

namespace {
constexpr size_t kMegabyte = 1 << 20;

void CipherEncipher(benchmark::State& state) {
  std::string data(kMegabyte, 'x');
  const uint32_t key[] = {1, 2, 3, 4};
  for (auto _ : state) FastXXTEA::DoxxV2(BytesOf(data), 0, kMegabyte, key);
  state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * kMegabyte));
}
BENCHMARK(CipherEncipher);

void CipherDecipher(benchmark::State& state) {
  // Never enciphered: deciphering does the same work on any bytes.
  std::string data(kMegabyte, 'x');
  const uint32_t key[] = {1, 2, 3, 4};
  for (auto _ : state) FastXXTEA::Dexx(BytesOf(data), key);
  state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * kMegabyte));
}
BENCHMARK(CipherDecipher);

void Checksum(benchmark::State& state) {
  const std::string data(kMegabyte, 'x');
  Crc32 crc;
  // Keeps the compiler from dropping a result that nobody uses.
  for (auto _ : state) benchmark::DoNotOptimize(crc.ComputeChecksum(BytesOf(data)));
  state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * kMegabyte));
}
BENCHMARK(Checksum);
}  // namespace
