/*
 * Checks the scrambling of a byte range in place, where the method decides which keys are accepted
 * and a number picks the key. Success is 0 and a refusal is -1, which has to leave the data alone.
 */
#include "game/app/Encrypt.h"

#include <gtest/gtest.h>

using Bytes = std::vector<uint8_t>;

TEST(Encrypt, ScramblesAndRestoresWithTheNumberedKey) {
	Encrypt encrypt;
	EXPECT_TRUE(encrypt.append_key({1, 2, 3, 4}));
	// Without a method append_key reports success but keeps nothing.
	EXPECT_EQ(encrypt.num_keys(), 0);
	encrypt.method = Encrypt::ENCDES_XOR;
	EXPECT_TRUE(encrypt.append_key({1, 2, 3, 4}));
	EXPECT_TRUE(encrypt.append_key({16, 32, 48, 64, 80, 96, 112, 128}));
	for (size_t length : {0, 3, 6}) EXPECT_FALSE(encrypt.append_key(Bytes(length, 1)));
	encrypt.method = Encrypt::ENCDEC_RC5;
	EXPECT_FALSE(encrypt.append_key({1, 2, 3, 4}));

	Bytes data(7, 0);
	// Two keys are held, so number 5 wraps to 5 % 2 = 1, the second key; decode names it directly.
	// XOR with zeros lays the key bytes bare.
	EXPECT_EQ(encrypt.encode(data, 1, 5, 5), 0);
	EXPECT_EQ(data, (Bytes{0, 16, 32, 48, 64, 80, 0}));
	EXPECT_EQ(encrypt.decode(data, 1, 5, 1), 0);
	EXPECT_EQ(data, Bytes(7, 0));
}

TEST(Encrypt, TouchesNothingBeyondTheData) {
	Encrypt encrypt;
	Bytes data(4, 0);
	EXPECT_EQ(encrypt.encode(data, 0, 4, 0), -1);
	encrypt.method = Encrypt::ENCDES_XOR;
	encrypt.append_key({1, 1, 1, 1});
	// The last pair adds up to more than an int holds, so a plain sum could wrap below the size.
	for (auto [offset, length] : {std::pair(1, 4), {-1, 2}, {5, 1}, {2147483647, 2147483647}})
		EXPECT_EQ(encrypt.encode(data, offset, length, 0), -1);
	EXPECT_EQ(encrypt.encode(data, 9, 0, 0), 0);
	EXPECT_EQ(encrypt.encode(data, 0, 1, -1), -1);
	EXPECT_EQ(data, Bytes(4, 0));
	EXPECT_EQ(XorEncoder().encode(data, 0, 0), -1);
}
