#pragma once

#include <cstdint>
#include <span>
#include <vector>

/// Scrambles bytes in place with a key. Both ways give 0, or -1 when nothing was done: without a key, or past the end
/// of the data.
class Encoder {
public:
	virtual ~Encoder() = default;
	virtual bool set_key(std::vector<uint8_t> key) = 0;
	virtual int encode(std::span<uint8_t> data, int offset, int len) = 0;
	virtual int decode(std::span<uint8_t> data, int offset, int len) = 0;
};

/// Repeats its key over the bytes. The key begins anew with every call.
class XorEncoder : public Encoder {
public:
	/// Takes keys of 4, 8, 12 … bytes; any other is refused and the present one stays.
	bool set_key(std::vector<uint8_t> key) override;
	int encode(std::span<uint8_t> data, int offset, int len) override;
	int decode(std::span<uint8_t> data, int offset, int len) override { return encode(data, offset, len); }

private:
	std::vector<uint8_t> m_key;
};
