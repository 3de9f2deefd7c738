/*
 * Packs strings and unpacks them again, from an empty one through noise to a megabyte of one
 * letter, and expects nothing back from damaged or oversized data.
 */
#include "engine/crypto/Compress.h"
#include "engine/base/Random.h"

#include <gtest/gtest.h>

TEST(Compress, GunzipGivesBackWhatGzipTook) {
	std::string noise;
	Random::Seed(1);
	for (int i = 0; i < 300000; i++) noise += char(Random::Range(0, 256));
	for (const std::string &bytes : {std::string(), std::string("a"), noise, std::string(1 << 20, 'x')}) {
		std::string packed = Compress::Gzip(bytes);
		EXPECT_TRUE(Compress::Gunzip(packed) == bytes);
		EXPECT_TRUE(Compress::Gunzip(packed, bytes.size()));
	}
	EXPECT_EQ(Compress::Gunzip(Compress::Gzip("one ") + Compress::Gzip("two")), "one two");
}

TEST(Compress, GunzipRefusesWhatIsDamagedOrTooLarge) {
	std::string packed = Compress::Gzip(std::string(1 << 20, 'x'));
	// The limit is inclusive: the exact size passes in the test above, one byte less does not.
	EXPECT_FALSE(Compress::Gunzip(packed, (1 << 20) - 1));
	EXPECT_FALSE(Compress::Gunzip(packed.substr(0, packed.size() - 1)));
	EXPECT_FALSE(Compress::Gunzip(packed + "x"));
	EXPECT_FALSE(Compress::Gunzip(""));
	EXPECT_FALSE(Compress::Gunzip("plain text"));
	// A gzip stream ends with four bytes of checksum and four of length.
	packed[packed.size() - 6] ^= 1; // the checksum
	EXPECT_FALSE(Compress::Gunzip(packed));
}
