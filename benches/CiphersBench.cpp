/*
 * Times Base64 in both directions, each way beside OpenSSL's own block function, and an AES
 * encryption, over the same 2 MiB of text. The inputs are made once, before main runs, so the
 * loops time only the work.
 */
#include "benches/Bench.h"
#include "engine/crypto/Ciphers.h"

#include <openssl/evp.h>

namespace {

// Text is made from Bytes and has to stay behind it. 2,097,152 bytes make 699,051 groups of four
// characters, 2,796,204 in all.
const std::string Bytes(2 << 20, 'x'), Text = Ciphers::ToBase64(Bytes);

template<class Work> void Measure(benchmark::State &state, Work work) {
	for (auto _ : state) benchmark::DoNotOptimize(work());
	// The rate counts the raw bytes for reading too, not the longer text, so that both directions
	// compare.
	state.SetBytesProcessed(int64_t(state.iterations() * Bytes.size()));
}

void Base64_Write(benchmark::State &state) {
	Measure(state, [] { return Ciphers::ToBase64(Bytes); });
}
BENCHMARK(Base64_Write)->Unit(benchmark::kMillisecond);

void Base64_Write_baseline_OpenSsl(benchmark::State &state) {
	// One more than the text, because EVP_EncodeBlock ends its output with a zero byte.
	std::string text(Text.size() + 1, '\0');
	Measure(state, [&] {
		return EVP_EncodeBlock(reinterpret_cast<unsigned char *>(text.data()),
		                       reinterpret_cast<const unsigned char *>(Bytes.data()), int(Bytes.size()));
	});
}
BENCHMARK(Base64_Write_baseline_OpenSsl)->Unit(benchmark::kMillisecond);

void Base64_Read(benchmark::State &state) {
	Measure(state, [] { return Ciphers::FromBase64(Text); });
}
BENCHMARK(Base64_Read)->Unit(benchmark::kMillisecond);

void Base64_Read_baseline_OpenSsl(benchmark::State &state) {
	std::string bytes(Text.size(), '\0');
	Measure(state, [&] {
		return EVP_DecodeBlock(reinterpret_cast<unsigned char *>(bytes.data()),
		                       reinterpret_cast<const unsigned char *>(Text.data()), int(Text.size()));
	});
}
BENCHMARK(Base64_Read_baseline_OpenSsl)->Unit(benchmark::kMillisecond);

void SaveCipher(benchmark::State &state) {
	std::string key(32, 'k');
	Measure(state, [&] { return Ciphers::AesEcbEncrypt(Bytes, key); });
}
BENCHMARK(SaveCipher)->Unit(benchmark::kMillisecond);

} // namespace
