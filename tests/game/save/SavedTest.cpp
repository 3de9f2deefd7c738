/*
 * Tries out SAVED on two small records with many kinds of members. The one list in SAVED serves
 * both ways: SavedText writes a record from it and ReadSaved fills one, which keeps its defaults
 * where the text says nothing. The tests go from defaults to text, from text to a record and back,
 * and from misfits to the message of a SaveError, which names the path to the fault.
 */
#include "game/save/Saved.h"

#include "engine/base/Json.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

struct Coin {
	int Num = 3;
	std::string Owner, Maker;
	// Both texts begin empty, but only Owner is then written as null; Maker is written as "".
	SAVED(Num, (Owner, EmptyIsNull), Maker)
};

enum class Weather { Sun, Rain };

struct Chest {
	int Lid = 1;
	double Age = 100;
	float Wood = 0.1f;
	bool Open = false;
	int64_t Serial = 1LL << 40;
	Weather Sky = Weather::Rain;
	std::string Label = "0";
	std::vector<int> Numbers;
	std::vector<bool> Flags = {false, true};
	std::array<int, 3> Slots{};
	std::vector<Coin> Coins;
	OrderedMap<std::string, Coin> Named;
	OrderedMap<int, OrderedMap<std::string, std::vector<int>>> Deep;
	std::shared_ptr<Coin> Shared = std::make_shared<Coin>(), None;
	// Memory and Derived are missing from the list below, so they are neither written nor read.
	int Old = 7, Bought = 0, Memory = 5, Derived = 0;
	Json Later;
	// Called once the members have been read, for what follows from them: a Lid of 4 gives a
	// Derived of 8.
	void Loaded() { Derived = Lid * 2; }
	// The order here is the order in the text. Old is still read from a text but no longer
	// written, and Bought goes by the name "purchased" both ways.
	SAVED(Lid, Age, Wood, Open, Serial, Sky, Label, Numbers, Flags, Slots, Coins, Named, Deep, Shared, None,
	      (Old, NotWritten), (Bought, Key("purchased")), Later)
};

Chest Read(std::string_view text) {
	Chest chest;
	ReadSaved(chest, Json::Parse(text).value());
	return chest;
}

} // namespace

TEST(Saved, OneLineGivesWritingAndReading) {
	// Old and the empty Later do not appear at all, while the empty pointer None is written as
	// null.
	EXPECT_EQ(SavedText(Chest()),
	          R"({"Lid":1,"Age":100.0,"Wood":0.1,"Open":false,"Serial":1099511627776,"Sky":1,"Label":"0","Numbers":[],)"
	          R"("Flags":[false,true],"Slots":[0,0,0],"Coins":[],"Named":{},"Deep":{},)"
	          R"("Shared":{"Num":3,"Owner":null,"Maker":""},"None":null,"purchased":0})");

	const char *text =
	    R"({"Lid":4,"Age":0.5,"Wood":2.0,"Open":true,"Serial":-5,"Sky":0,"Label":"中","Numbers":[3,1,2],)"
	    R"("Flags":[true],"Slots":[1,2,3],"Coins":[{"Num":1,"Owner":"a","Maker":"b"}],)"
	    R"("Named":{"z":{"Num":2,"Owner":null,"Maker":""},"a":{"Num":0,"Owner":null,"Maker":""}},)"
	    R"("Deep":{"9":{"x":[1]},"-1":{}},"Shared":{"Num":4,"Owner":null,"Maker":""},"None":{"Num":8,"Owner":null,"Maker":""},"purchased":6,)"
	    R"("Later":{"any":[1.50,"thing"]}})";
	Chest chest = Read(text);
	// Names come back in the order of the text, "z" before "a" and "9" before "-1", and Later
	// keeps even the spelling 1.50.
	EXPECT_EQ(SavedText(chest), text);
	EXPECT_EQ(chest.Derived, 8);
	EXPECT_EQ(chest.Old, 7);
}

TEST(Saved, AbsentNamesKeepDefaultsAndUnknownOnesArePassedOver) {
	Chest chest = Read(
	    R"({"New":{"a":[]},"Old":1,"Named":{"k":{"Maker":"m"}},"Lid":"12","Slots":[9],"Memory":1,"Numbers":null})");
	// A number in quotes is taken as a number, and the null for Numbers raises no error.
	EXPECT_EQ(chest.Lid, 12);
	EXPECT_EQ(chest.Old, 1);
	EXPECT_EQ(chest.Memory, 5);
	EXPECT_EQ(chest.Label, "0");
	EXPECT_EQ(chest.Named["k"].Num, 3);
	// A list shorter than the array fills its beginning; the other places keep their 0.
	EXPECT_EQ(chest.Slots, (std::array{9, 0, 0}));
}

TEST(Saved, ANumberThatHasBecomeInfiniteCostsNothingElse) {
	Chest chest;
	chest.Lid = 4;
	chest.Age = std::numeric_limits<double>::infinity();
	chest.Wood = std::numeric_limits<float>::quiet_NaN();
	Chest back = Read(SavedText(chest));
	EXPECT_EQ(back.Lid, 4);
	// JSON knows neither infinity nor NaN, so both members come back with their defaults, while
	// Lid keeps its 4.
	EXPECT_EQ(back.Age, Chest().Age);
	EXPECT_EQ(back.Wood, Chest().Wood);
}

TEST(Saved, WhatDoesNotFitIsNamed) {
	struct {
		const char *text, *fault;
	} cases[] = {
	    {R"({"Lid":[]})", "Lid: a list stands where a whole number belongs"},
	    {R"({"Lid":3000000000})", "Lid: a number stands where a whole number belongs"},
	    {R"({"Coins":[{},{"Num":"x"}]})", "Coins.1.Num: a text stands where a whole number belongs"},
	    {R"({"Named":{"k":5}})", "Named.k: a number stands where an object belongs"},
	    {R"({"Deep":{"k":{}}})", "Deep.k: the name is no number"},
	    {R"({"Label":{}})", "Label: an object stands where a text belongs"},
	    {R"([])", ": a list stands where an object belongs"},
	};
	// The path counts list places from 0, so Coins.1 is the second coin; at the outermost level it
	// is empty and the message begins with the colon. 3000000000 is refused because it is beyond
	// the 2147483647 of an int.
	for (auto [text, fault] : cases) {
		try {
			Read(text);
			// Reached only when Read accepted the text.
			ADD_FAILURE() << text;
		} catch (const SaveError &error) {
			EXPECT_STREQ(error.what(), fault);
		}
	}
}

TEST(Saved, ADeepCopySharesNothing) {
	Chest chest;
	chest.Shared->Num = 1;
	Chest copy = DeepCopy(chest);
	chest.Shared->Num = 2;
	// A plain copy would share the Coin behind the pointer and show 2.
	EXPECT_EQ(copy.Shared->Num, 1);
}
