/*
 * Parses text into Json values, writes them back and compares the two. Most tests go through
 * Parsed, which reports a parse error as a test failure, while the refusal tests call Json::Parse
 * directly and expect an empty result. Together they fix the spelling of numbers, the order of
 * members, the fallbacks of the typed getters and the treatment of damaged input.
 */
#include "engine/base/Json.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>

namespace {

// Gives null after a failed parse, so the test goes on and reports its other expectations too.
Json Parsed(std::string_view text) {
	std::string error;
	auto value = Json::Parse(text, &error);
	EXPECT_TRUE(value) << text << ": " << error;
	return value.value_or(Json());
}

} // namespace

TEST(Json, ARoundTripKeepsOrderAndSpelling) {
	// Numbers keep the spelling they were read with, even where a double could not hold it: 1.50
	// keeps its zero, and the 23-digit integer all its digits.
	for (const char *text :
	     {R"({"z":1,"a":[true,false,null],"m":{"":""}})",
	      "[0.1,1.50,1E5,1e-7,-0,-0.0,12345678901234567890123,18446744073709551615,9223372036854775807,1e-999]",
	      "[0.0,0.00,7.0,-2.25,0.0001,0.00001,100.0,99999999999999.5,-999999999999999,638000000000000000]",
	      R"(["\"\\\b\f\n\r\t\u0001中🙂/"])", R"({"a\nb":"c\"d","":[1,"e",2.5,"f\\"]})", "\"alone\"", "[]", "{}"})
		EXPECT_EQ(Parsed(text).Write(), text);
	EXPECT_EQ(Parsed(" { \"a\" : \"\\u4e2d\\/\" } ").Write(), R"({"a":"中/"})");
	EXPECT_EQ(Parsed(R"({"a":1,"b":2,"a":3})").Write(), R"({"a":3,"b":2})");
}

TEST(Json, WritesNumbersWithTheFewestDigits) {
	struct {
		Json value;
		// Values built in code have no spelling to keep. A double that is whole still gets ".0",
		// so it reads back as a fraction type and not as an integer, and NAN, which JSON cannot
		// express, becomes null.
		const char *text;
	} cases[] = {{0.1f, "0.1"},
	             {0.1, "0.1"},
	             {3.0, "3.0"},
	             {3, "3"},
	             {1e15, "1E+15"},
	             {123456.0f, "123456.0"},
	             {1.5e-7, "1.5E-07"},
	             {0.00012, "0.00012"},
	             {0.1 + 0.2, "0.30000000000000004"},
	             {16777217.0, "16777217.0"},
	             {UINT64_MAX, "18446744073709551615"},
	             {INT64_MIN, "-9223372036854775808"},
	             {NAN, "null"},
	             {-0.0, "-0.0"}};
	for (auto &[value, text] : cases) EXPECT_EQ(value.Write(), text);
	JsonWriter writer;
	// The float must not be widened to double first, or the digits 0.10000000149011612 would
	// appear.
	writer.Value(0.1f);
	EXPECT_EQ(writer.text, "0.1");
	// Every float comes back as itself.
	for (float value = 1e-38f; value < 1e38f; value *= 1.37f) EXPECT_EQ(Parsed(Json(value).Write()).Float(), value);
}

TEST(Json, ReadsValuesAsTheTypeAskedFor) {
	Json json = Parsed(R"({"i":3000000000,"d":2.9,"t":"10000","b":true,"s":"True","x":"x","n":null})");
	// 3000000000 does not fit an int, so the caller's fallback is returned instead of a wrapped
	// number; Int64 below can hold it.
	EXPECT_EQ(json["i"].Int(-1), -1);
	EXPECT_EQ(json["i"].Int64(), 3000000000);
	EXPECT_EQ(json["d"].Int(), 2);
	EXPECT_EQ(json["t"].Int(), 10000);
	EXPECT_EQ(json["t"].AsText(), Json(10000).AsText());
	EXPECT_EQ(json["b"].Int(), 1);
	EXPECT_TRUE(json["s"].Bool());
	EXPECT_EQ(json["x"].Float(4), 4);
	EXPECT_EQ(json["n"].Int(5), 5);
	EXPECT_EQ(json["n"].AsText(), "");
	// A missing member gives null, and null can be indexed again, so a chain of lookups needs no
	// checks in between.
	EXPECT_TRUE(json["none"]["deeper"][3].IsNull());
}

TEST(Json, RefusesWhatIsNotOneWholeValue) {
	for (std::string_view text : {"", "{", "[1,]", "{\"a\" 1}", "nul", "1 2", "01", "'a'", "\"\n", "1e999"})
		EXPECT_FALSE(Json::Parse(text)) << text;
	// The length of 5 counts the zero byte, so parsing must not stop there and accept "[1]".
	EXPECT_FALSE(Json::Parse(std::string_view("[1]\0[", 5)));
	// Nesting is limited somewhere above 200 levels, so deep input is refused rather than
	// exhausting the stack.
	EXPECT_FALSE(Json::Parse(std::string(100000, '[')));
	EXPECT_TRUE(Json::Parse(std::string(200, '[') + std::string(200, ']')));
	std::string error;
	Json::Parse("{\n\t\"中\": x}", &error);
	// Columns count characters, not bytes: tab, quote, 中, quote, colon and space are 1 to 6, so x
	// stands at 7.
	EXPECT_EQ(error.substr(0, 17), "line 2, column 7:") << error;
}

TEST(Json, DamagedUtf8IsReplaced) {
	EXPECT_EQ(Json("a\xFF\xE4\xB8").Write(), "\"a\uFFFD\uFFFD\uFFFD\"");
	EXPECT_EQ(Parsed("\"\xC0\"").Write(), "\"\uFFFD\"");
}

TEST(Json, LargeObjectsStayQuickAndOrdered) {
	Json json;
	// 7 and 1000 share no factor, so the keys are 0 to 999 once each, in the order 0, 7, 14 and so
	// on. Erasing "7" therefore moves "14" to index 1.
	for (int i = 0; i < 1000; i++) json.Set(std::to_string(i * 7 % 1000), i);
	EXPECT_TRUE(json.Erase("7"));
	EXPECT_FALSE(json.Erase("7"));
	json.Set("14", "again").Set("new", 1);
	EXPECT_EQ(json.Size(), 1000u);
	EXPECT_EQ(json.Members()[1].first, "14");
	EXPECT_EQ(json["14"].AsText(), "again");
	EXPECT_EQ(json["993"].Int(), 999);
	EXPECT_EQ(Parsed(json.Write()), json);
	// The key "14" now comes twice. It keeps the place of its first appearance but takes the last
	// value, "again".
	Json twice = Parsed(json.Write().insert(1, R"("14":0,)"));
	EXPECT_EQ(twice, json);
	EXPECT_EQ(twice.Members()[0].first, "14");
}

TEST(Json, EqualityIgnoresTheOrderOfMembers) {
	EXPECT_EQ(Parsed(R"({"a":1,"b":[1.50]})"), Parsed(R"({"b":[1.5],"a":1})"));
	EXPECT_NE(Parsed(R"({"a":1})"), Parsed(R"({"a":1.0})"));
	EXPECT_NE(Parsed(R"({"a":null})"), Parsed(R"({"b":null})"));
}

TEST(Json, PrettyTextReadsBack) {
	Json json = Parsed(R"({"a":[1,{"b":"x"}],"c":[],"d":{}})");
	EXPECT_EQ(json.WritePretty(),
	          "{\n\t\"a\": [\n\t\t1,\n\t\t{\n\t\t\t\"b\": \"x\"\n\t\t}\n\t],\n\t\"c\": [],\n\t\"d\": {}\n}");
	EXPECT_EQ(Parsed(json.WritePretty()), json);
}

TEST(Json, ValuesThatWereMovedAwayAreNull) {
	Json json = Parsed("[1]");
	Json other = std::move(json);
	EXPECT_TRUE(json.IsNull());
	EXPECT_EQ(json.Size(), 0u);
	json = other;
	EXPECT_EQ(json, other);
	// The source lives inside the array being replaced, so it must be taken out before the old
	// array is released.
	other = other[0];
	EXPECT_EQ(other.Int(), 1);
}
