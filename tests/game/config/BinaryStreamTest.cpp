/*
 * Checks that a BinaryStream gives values back in the order in which they were written, can be
 * shortened and reused, and stays within its data. A stream either has a buffer of its own that
 * grows or lies over bytes of the caller, and Failed tells whether something went beyond them.
 */
#include "game/config/BinaryStream.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(BinaryStream, ReadsWhatItWrote) {
	BinaryStream stream;
	stream.Write(true);
	stream.Write(int16_t(-2));
	stream.Write(0xFFFFFFFFu);
	stream.Write(int64_t(-5));
	stream.Write(0.25f);
	stream.Write("水");
	// An array is its count followed by its elements, so these three numbers are read back as 7
	// and -8.
	for (int number : {2, 7, -8}) stream.Write(number);
	stream.Write(1);
	stream.Write("one");
	// A bool takes one byte, and -2 follows with its lowest byte first.
	EXPECT_EQ(stream.GetBuffer().substr(0, 3), std::string_view("\x01\xFE\xFF"));

	stream.Position(0);
	EXPECT_TRUE(stream.ReadBool());
	EXPECT_EQ(stream.ReadInt16(), -2);
	EXPECT_EQ(stream.ReadUInt32(), 0xFFFFFFFFu);
	EXPECT_EQ(stream.ReadInt64(), -5);
	EXPECT_EQ(stream.ReadFloat(), 0.25f);
	EXPECT_EQ(stream.ReadString(), "水");
	EXPECT_THAT(stream.ReadInt32Array(), ElementsAre(7, -8));
	EXPECT_THAT(stream.ReadStringArray(), ElementsAre("one"));
	EXPECT_TRUE(stream.Eof());
	EXPECT_FALSE(stream.Failed());
}

TEST(BinaryStream, IsShortenedAndUsedAgain) {
	BinaryStream stream;
	stream.Write(1);
	stream.Write(2);
	// Cutting to 4 bytes drops the second number, and the next write goes on from there.
	stream.SetLength(4);
	stream.Write(3);
	EXPECT_EQ(stream.GetBuffer(), std::string_view("\1\0\0\0\3\0\0\0", 8));
	stream.Clear();
	EXPECT_EQ(stream.GetBuffer(), "");
}

TEST(BinaryStream, StaysWithinItsData) {
	// Read as a length, the first four bytes are 2,147,483,647, with only four bytes behind them.
	std::string bytes("\xFF\xFF\xFF\x7F"
	                  "abcd",
	                  8);
	for (auto read : {+[](BinaryStream &stream) { return stream.ReadString().empty(); },
	                  +[](BinaryStream &stream) { return stream.ReadFloatArray().empty(); },
	                  +[](BinaryStream &stream) { return stream.ReadStringArray().empty(); }}) {
		BinaryStream stream{std::span<char>(bytes)};
		EXPECT_TRUE(read(stream));
		EXPECT_TRUE(stream.Failed());
	}
	BinaryStream stream{std::span<char>(bytes)};
	// Source and target overlap: "abc" moves one place on within the caller's own bytes. Copying
	// byte by byte from the front would leave "aaaa".
	stream.Move(4, 5, 3);
	EXPECT_EQ(bytes.substr(4), "aabc");
	stream.Position(6);
	// Asking for more than is left gives the rest and is no failure.
	EXPECT_EQ(stream.ReadBytes(9), "bc");
	EXPECT_FALSE(stream.Failed());
	stream.Write(1); // it belongs to someone else and cannot grow
	EXPECT_TRUE(stream.Failed());
	EXPECT_EQ(bytes.size(), 8);
}
