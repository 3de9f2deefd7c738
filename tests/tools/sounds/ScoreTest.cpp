/*
 * Checks how songs written as text are read: a snippet goes to a file in a temporary folder,
 * Score::Read() turns it into parts with notes, and these are compared as one short line of text.
 * Faults are expected as exceptions and compared by their whole message.
 */
#include "tools/sounds/Score.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "tests/TempFolder.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

struct ScoreTest : testing::Test {
	TempFolder folder;

	Score Read(const std::string &text) {
		Files::Write(folder / "Song.txt", text);
		return Score::Read(folder.path, "Song");
	}
	/// The notes of the only part as "beat:note+length", in beats of a second.
	std::string Notes(const std::string &text) {
		// At tempo 60 a beat lasts one second, so the seconds in the notes can be read as beats.
		Score score = Read("tempo 60\nx = sine, root c3, feel 0\n" + text);
		std::string all;
		for (const Note &note : score.parts.at(0).notes)
			all += Format("{0}:{1}+{2} ", Fixed(note.second, 2), Fixed(note.pitch, 0), Fixed(note.length, 2));
		return all;
	}
};

TEST_F(ScoreTest, StepsShareTheBar) {
	// Four steps share four beats. The _ prolongs c4 to two beats, and the . is a rest.
	EXPECT_EQ(Notes("x: | c4 _ e4 . |"), "0.00:60+2.00 2.00:64+1.00 ");
	// The bracket is one step of two beats, which its two notes share.
	EXPECT_EQ(Notes("x: | c4 (d4 e4) |"), "0.00:60+2.00 2.00:62+1.00 3.00:64+1.00 ");
	// A _ at the start of a bar prolongs both notes over the bar line: 2 + 2 beats.
	EXPECT_EQ(Notes("x: | . c4+g4 | _ . |"), "2.00:60+4.00 2.00:67+4.00 ");
	EXPECT_EQ(Notes("x: | f#4 | # a sharp is no comment\n | e4 |\n"), "0.00:66+4.00 4.00:64+4.00 ");
	EXPECT_EQ(Notes("[a]\nx: | c4 |\n[b]\nx: | d4 |\nplay a b a"), "0.00:60+4.00 4.00:62+4.00 8.00:60+4.00 ");
}

TEST_F(ScoreTest, NumbersAreTonesOfTheChord) {
	// Counted from the chord's root, 8 is the octave: 48 + 12 = 60. The bass after the slash does
	// not move tone 1 of Am7, which stays at 57.
	EXPECT_EQ(
	    Notes("chords: | C | Am7/g |\nx: | 1 3 5 8 |"),
	    "0.00:48+1.00 1.00:52+1.00 2.00:55+1.00 3.00:60+1.00 4.00:57+1.00 5.00:60+1.00 6.00:64+1.00 7.00:69+1.00 ");
	// 0 is the bass after the slash, here g at 55, and 7 is the seventh, 57 + 10 = 67.
	EXPECT_EQ(Notes("chords: | Am7/g |\nx: | 0 7 |"), "0.00:55+2.00 2.00:67+2.00 ");
	// All its tones lie within one octave from the root on.
	EXPECT_EQ(Notes("chords: | G F |\nx: | chord chord |"),
	          "0.00:50+2.00 0.00:55+2.00 0.00:59+2.00 2.00:48+2.00 2.00:53+2.00 2.00:57+2.00 ");
}

TEST_F(ScoreTest, FaultsAreNamedByTheirLine) {
	struct {
		const char *text, *fault;
	} cases[] = {{"x = sine, loud 3", "Song.txt, line 1: unknown word 'loud'"},
	             {"x = sine\n\ny: | c4 |", "Song.txt, line 3: there is no instrument 'y'"},
	             {"x = sine\nx: | c4 h4 |", "Song.txt, line 2: 'h4' is no note"},
	             {"x = sine\nx: | c4 (e4 |", "Song.txt, line 2: a bracket is not closed"},
	             {"x = sine\nx: | 3 |", "Song.txt, line 2: '3' needs a chord"},
	             {"x = sine\nchords: | Hm |\nx: | 3 |", "Song.txt, line 2: unknown chord 'Hm'"},
	             {"tempo fast", "Song.txt, line 1: 'fast' is no number"},
	             {"like Other", "Song.txt, line 1: there is no sound Other"}};
	for (auto [text, fault] : cases) {
		try {
			Read(text);
			ADD_FAILURE() << text;
		} catch (const std::exception &error) {
			EXPECT_STREQ(error.what(), fault);
		}
	}
}

} // namespace
