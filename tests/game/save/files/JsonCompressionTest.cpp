/*
 * Replaces long JSON keys by short ones at every depth and turns them back, leaving values and
 * unlisted keys alone.
 */
#include "game/save/files/JsonCompression.h"

#include <gtest/gtest.h>

TEST(JsonCompression, ShortensKeysAndGivesThemBack) {
	const struct {
		const char *document, *shortened;
	} Cases[] = {
	    {R"({"position":1,"b":{"position":[{"position":2}]}})", R"({"p":1,"b":{"p":[{"p":2}]}})"},
	    {R"([{"position":"position","Position":null}])", R"([{"p":"position","Position":null}])"},
	    // A short form that is a key here already would make two keys one.
	    {R"({"position":1,"x":{"p":2},"camp":3})", R"({"position":1,"x":{"p":2},"c":3})"},
	    {"{}", "{}"},
	    {"[]", "[]"},
	    {"5", "null"},
	};
	// The same map from long to short serves both directions.
	OrderedMap<std::string, std::string> names;
	names["position"] = "p";
	names["camp"] = "c";
	for (auto &[document, shortened] : Cases) {
		Json from = Json::Parse(document).value();
		Json to = JsonCompression::SimpleKeyCompression(from, names).CompressJson();
		EXPECT_EQ(to.Write(), shortened);
		// Empty documents and the bare number have no size and are skipped; "5" became null and
		// could not be given back.
		if (from.Size()) EXPECT_EQ(JsonCompression::SimpleKeyCompression(to, names).Decompression().Write(), document);
	}
}
