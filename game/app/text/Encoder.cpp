/*
 * XORs a run of bytes with a repeated key, so that a second pass restores them.
 */
#include "game/app/text/Encoder.h"

bool XorEncoder::set_key(std::vector<uint8_t> key) {
	if (key.empty() || key.size() % 4 != 0) return false;
	m_key = std::move(key);
	return true;
}

int XorEncoder::encode(std::span<uint8_t> data, int offset, int len) {
	if (m_key.empty()) return -1;
	if (len <= 0) return 0;
	// Widened before adding, so the sum cannot overflow an int.
	if (offset < 0 || size_t(offset) + size_t(len) > data.size()) return -1;
	for (size_t i = 0; i < size_t(len); i++) data[size_t(offset) + i] ^= m_key[i % m_key.size()];
	return 0;
}
