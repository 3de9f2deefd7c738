/*
 * Feeds small drawings to MapDrawing::Read() and checks the table rows and faults that it hands
 * back through two callbacks. Draw() collects both in lists shared by the tests and empties them
 * first, so the expectations must follow their own call.
 */
#include "tools/tables/MapDrawing.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;

namespace {

std::vector<std::string> rows, faults;

void Draw(std::string_view text) {
	rows.clear();
	faults.clear();
	MapDrawing::Read(
	    100001, text, [](const std::string &table, const Json &row) { rows.push_back(table + " " + row.Write()); },
	    [](const std::string &fault) { faults.push_back(fault); });
}

} // namespace

// Rows of a layer count from the bottom, so 林 in the lower line is at 1_0. The last four digits of
// an id are row and column, after a digit for the type: 1000130102 is type 3 in row 1, column 2.
// Ground has a 9 there.
TEST(MapDrawing, GivesARowForEachSign) {
	Draw(R"(# a remark
x  blocked
林 object 702001
w  event 702002 count=3 box_place=2*1
h  ground buff_id=[5] equipment_id=[21001]

|x.w|
|.林 |

|..h|
|...|)");
	EXPECT_THAT(faults, ElementsAre());
	EXPECT_THAT(
	    rows,
	    ElementsAre(
	        R"(map_data {"name":"702001","id":1000120001,"map_id":100001,"type":2,"box_postion":"1_0","count":1})",
	        R"(map_data {"id":1000110100,"map_id":100001,"type":1,"box_postion":"0_1"})",
	        R"(map_data {"name":"702002","count":3,"box_place":"2*1","id":1000130102,"map_id":100001,"type":3,"box_postion":"2_1"})",
	        R"(survive_terrain_def {"buff_id":[5],"equipment_id":[21001],"id":1000190102,"map_id":100001,"box_postion_x":2,"box_postion_y":1})"));
}

// The box is the land around the water, with the corner at 0,3; the interior edge is the water
// next to land. Where the lake meets the rim of the map there is no shore.
TEST(MapDrawing, FindsTheShoreOfALake) {
	Draw("~ water\n|....|\n|.~~~|\n|.~~~|\n|.~~~|");
	EXPECT_THAT(rows,
	            Contains(R"(lake_def {"id":100001,"map_id":100001,"box_x":[0,0,0,0,1,2,3],"box_y":[0,1,2,3,3,3,3],)"
	                     R"("interior_edge_x":[1,1,1,2,3],"interior_edge_y":[0,1,2,2,2],)"
	                     R"("interior_x":[1,2,3,1,2,3,1,2,3],"interior_y":[0,0,0,1,1,1,2,2,2]})"));
}

TEST(MapDrawing, TellsWhatItCannotRead) {
	const struct {
		const char *text, *fault;
	} cases[] = {
	    {"x wall\n|.|", "what is \"x wall\"?"},
	    {"x blocked\nx water\n|x|", "x stands for two things"},
	    {"|.?|", "? in 1_0 stands for nothing"},
	    {"|..|\n|.|", "all layers need the same rows and columns, up to 100 of each"},
	};
	for (auto &[text, fault] : cases) {
		Draw(text);
		EXPECT_THAT(faults, ElementsAre(fault));
	}
}
