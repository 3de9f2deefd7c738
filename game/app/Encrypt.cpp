/*
 * Keeps a list of XOR encoders in the order their keys were accepted; encode and decode both pick
 * theirs through At.
 */
#include "game/app/Encrypt.h"

bool Encrypt::append_key(std::vector<uint8_t> key) {
	if (method == ENCDEC_NONE) return true;
	auto encoder = std::make_unique<XorEncoder>();
	if (method != ENCDES_XOR || !encoder->set_key(std::move(key))) return false;
	m_encoderDict.push_back(std::move(encoder));
	return true;
}

int Encrypt::encode(std::span<uint8_t> data, int offset, int len, int key_index) {
	Encoder *encoder = At(key_index);
	return encoder ? encoder->encode(data, offset, len) : -1;
}

int Encrypt::decode(std::span<uint8_t> data, int offset, int len, int key_index) {
	Encoder *encoder = At(key_index);
	return encoder ? encoder->decode(data, offset, len) : -1;
}

// With three keys, index 7 picks encoder 1; a fourth key would move it to 3, so both directions
// need the same list.
Encoder *Encrypt::At(int key_index) {
	if (m_encoderDict.empty() || key_index < 0) return nullptr;
	return m_encoderDict[size_t(key_index) % m_encoderDict.size()].get();
}
