#pragma once

#include "game/app/text/Encoder.h"

#include <memory>
#include <vector>

/// Numbered encoders, one for each key that was added.
class Encrypt {
public:
	enum Method { ENCDEC_NONE, ENCDES_XOR, ENCDEC_RC5, ENCDEC_DES }; ///< the last two are names only

	Method method = ENCDEC_NONE; ///< of the keys added from now on

	int num_keys() const { return int(m_encoderDict.size()); }
	/// Without a method nothing is added, and that is no failure.
	bool append_key(std::vector<uint8_t> key);
	/// The index is taken modulo the number of keys. -1 when there are none, else what the encoder gives.
	int encode(std::span<uint8_t> data, int offset, int len, int key_index);
	int decode(std::span<uint8_t> data, int offset, int len, int key_index);

private:
	Encoder *At(int key_index);

	std::vector<std::unique_ptr<Encoder>> m_encoderDict;
};
