/*
 * Checks how tables in JSON are packed into binary files, and which mistakes in schema or rows are
 * refused. The fixture writes a schema of two tables, Pack() writes their rows, runs Packing and
 * returns the faults, and Packed() reads a packed table back by the same schema. Tests that need
 * other columns overwrite the schema files before they pack.
 */
#include "tools/tables/Packing.h"

#include "engine/files/Files.h"

#include <gmock/gmock.h>

#include <filesystem>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A small world of two tables in a folder of its own.
class PackingTest : public testing::Test {
protected:
	PackingTest() {
		Files::MakeFolder(folder + "/schema");
		Files::Write(folder + "/schema/load-order.txt", "drop\nfood\n");
		// The choice ties a type to a table: beside type 100 or 101 an item has to be the id of a
		// food. A type outside the choice, such as 7, leaves its item unchecked.
		Files::Write(folder + "/schema/all.txt", "choice item\n"
		                                         "\tfood 100-101\n"
		                                         "table food\n"
		                                         "\tname text\n"
		                                         "table drop\n"
		                                         "\ttype int[] [entry] kind of item\n"
		                                         "\titem int[] [entry] -> item(type) the item\n"
		                                         "\trand float[] [entry]\n"
		                                         "\tnext int -> drop what drops too\n"
		                                         "\tnames text[]\n");
	}
	// The tests of one process share the folder's name, so each has to leave nothing behind for
	// the next.
	~PackingTest() { Files::Remove(folder); }

	std::vector<std::string> Pack(const std::string &drops, const std::string &food = R"([{"id": 1}])") {
		// A table may be a single file, like drop, or a folder of files, like food; both ways are
		// used here.
		Files::MakeFolder(folder + "/tables/food");
		Files::Write(folder + "/tables/drop.json", drops);
		Files::Write(folder + "/tables/food/first.json", food);
		return Packing(folder).Run(folder + "/tab");
	}
	/// The rows of a packed table as `packer --dump` shows them.
	std::vector<std::string> Packed(const std::string &table) {
		Schema schema = Schema::Read(folder + "/schema");
		std::string bytes = Files::Read(folder + "/tab/" + table + ".dat").value_or("");
		// The stream only views the bytes, so the string has to outlive it.
		BinaryStream file{std::span<char>(bytes)};
		// The rows start after the header.
		file.Take(RowJson::HeaderBytes);
		std::vector<std::string> rows;
		// Only the end of the stream ends the loop, so Next() has to move on by one row each time.
		while (!file.Eof())
			rows.push_back(
			    RowJson::Read(schema.tables.at(table), RowJson::Next(schema.tables.at(table), file)).Write());
		return rows;
	}

	// The process id keeps test programs that run at the same time out of each other's folder.
	const std::string folder = std::filesystem::temp_directory_path() / ("packing" + std::to_string(getpid()));
};

} // namespace

TEST_F(PackingTest, RowsComeBackAsTheyWere) {
	EXPECT_THAT(Pack(R"([
		{"id": 2, "type": [100, 7], "item": [1, 55], "next": 1},
		{"id": 1, "rand": [0.1, 0], "names": ["a", {"zh": "发现", "en": "#1"}]}
	])",
	                 R"([{"id": 1, "name": {"en": "Rice"}}])"),
	            IsEmpty());
	// Rows keep their order in the file, not that of their ids. The [entry] columns are filled up
	// to the same length: row 2 has two types and no rand, so it gets two zeros there, and row 1
	// gets zeros for type and item. Other columns left out stay out.
	EXPECT_THAT(
	    Packed("drop"),
	    ElementsAre(R"({"id":2,"type":[100,7],"item":[1,55],"rand":[0.0,0.0],"next":1})",
	                R"({"id":1,"type":[0,0],"item":[0,0],"rand":[0.1,0.0],"names":["a",{"zh":"发现","en":"#1"}]})"));
	// A text given only in English fills the place of the Chinese one too, and is read back from
	// there.
	EXPECT_THAT(Packed("food"), ElementsAre(R"({"id":1,"name":{"zh":"Rice"}})"));
}

TEST_F(PackingTest, TextsHoldAllLanguages) {
	Pack("[]", R"([{"id": 1, "name": {"zh": "头发#", "en": "hair"}}, {"id": 2, "name": "#"},
		{"id": 3, "name": {"zh": "“没干…”", "en": "“Wet…”"}}])");
	std::string file = Files::Read(folder + "/tab/food.dat").value_or("");
	// # parts the languages, in the order simplified Chinese, traditional Chinese, English, so a #
	// inside a text is stored as [RGB]. The traditional text is derived from the simplified one,
	// as the row gives none.
	EXPECT_THAT(file, testing::HasSubstr("头发[RGB]#頭髮[RGB]#hair"));
	// The English text gets plain quotes and three dots, while the Chinese ones keep their own
	// signs.
	EXPECT_THAT(file, testing::HasSubstr("“没干…”#“沒乾…”#\"Wet...\""));
}

TEST_F(PackingTest, FaultsAreNamedAndNothingIsWritten) {
	// One run gathers all these faults instead of stopping at the first. Double or missing ids and
	// unreadable files come first, then columns and values, then references and list lengths.
	// Within row 2 the faults follow the order of the columns in the schema, not that in the JSON.
	EXPECT_THAT(
	    Pack(R"([
		{"id": 1, "tpye": [1]},
		{"id": 2, "next": 1.5, "type": 3, "rand": ["a"], "names": [{"fr": "x"}]},
		{"id": 2, "next": 9},
		{"id": 4, "type": [100], "item": [2]},
		{"id": 5, "type": [1, 1], "item": [2]},
		{"next": 0}
	])",
	         "[{"),
	    ElementsAre("content/tables/drop.json: row 2: there is another row with this id",
	                R"(content/tables/drop.json: a row without an id: {"next":0})",
	                testing::StartsWith("content/tables/food/first.json: "),
	                "content/tables/drop.json: row 1: tpye: there is no such column",
	                "content/tables/drop.json: row 2: type: expected a list, not 3",
	                R"(content/tables/drop.json: row 2: rand: expected a number, not ["a"])",
	                "content/tables/drop.json: row 2: next: expected a whole number, not 1.5",
	                R"(content/tables/drop.json: row 2: names: a text has the languages zh and en, not [{"fr":"x"}])",
	                "content/tables/drop.json: row 2: next: drop has no 9",
	                "content/tables/drop.json: row 4: item: food has no 2",
	                "content/tables/drop.json: row 5: item: 1 elements, but 2 in type"));
	// A run with faults must not even make the folder for its output.
	EXPECT_FALSE(Files::Exists(folder + "/tab"));
}

TEST_F(PackingTest, RefusesAnItemUnderTheTypeOfAnother) {
	Files::Write(folder + "/schema/all.txt", "choice item\n"
	                                         "\tfood(kind) 100-101\n"
	                                         "table food\n"
	                                         "\tkind int\n"
	                                         "table drop\n"
	                                         "\ttype int[] [entry]\n"
	                                         "\titem int[] [entry] -> item(type)\n");
	// The four pairs are judged one by one: food 1 is of kind 100, so the first fits and the
	// second, under 101, is the fault. Item 0 stands for none, and type 7 is outside the choice.
	EXPECT_THAT(Pack(R"([{"id": 1, "type": [100, 101, 100, 7], "item": [1, 1, 0, 1]}])", R"([{"id": 1, "kind": 100}])"),
	            ElementsAre("content/tables/drop.json: row 1: item: food 1 is of type 100, not 101"));
}

TEST_F(PackingTest, SchemaFaultsAreFoundByTheirLine) {
	// A fault within a line is named by its number, with blank lines counted. A reference is
	// judged against the whole schema, so its fault is named by table and column instead. The last
	// two cases declare both tables that load-order.txt names, which leaves the reference as the
	// only fault.
	struct {
		std::string text, fault;
	} cases[] = {
	    {"table a\n\tname words", "all.txt:2: name has no type words"},
	    {"# free\n\tname text", "all.txt:2: a column without a table"},
	    {"table a\n\tid int\n\n\tnames text[]\n\tnames text[]", "all.txt:5: a second column names"},
	    {"table drop\ntable food\n\tfrom int -> shop what sells it", "food.from: there is no shop"},
	    {"table drop\ntable food\n\tfrom int -> item(kind)", "food.from: no choice item(kind)"},
	};
	for (auto &schema : cases) {
		Files::Write(folder + "/schema/all.txt", schema.text);
		try {
			Schema::Read(folder + "/schema");
			ADD_FAILURE() << schema.text;
		} catch (const std::runtime_error &error) {
			// Only the end is compared, so the text before the fault may vary.
			EXPECT_THAT(error.what(), testing::EndsWith(schema.fault));
		}
	}
}

TEST_F(PackingTest, RefusesSkillsAndLineUpsThatCannotFight) {
	Files::Write(folder + "/schema/load-order.txt", "group_skill_passivity_def\ngroup_monster_gather\n");
	Files::Write(folder + "/schema/all.txt",
	             "table group_skill_passivity_def\n"
	             "\texpand_passivity_id int\n\teffect_id int\n\teffect_para float[]\n"
	             "table group_monster_gather\n"
	             "\tline_2_monster int[]\n\tline_2_monster_location int[]\n\tline_2_grid int[]\n");
	Files::MakeFolder(folder + "/tables");
	// Skill 2 expands to itself and is named; skill 1 merely leads into that circle and is not.
	// Skills 3 and 4 reach each other through their parameters, so both are named. Skill 6 has its
	// own id as a parameter, but with effect 20200 that is no link.
	Files::Write(folder + "/tables/group_skill_passivity_def.json", R"([
		{"id": 1, "expand_passivity_id": 2}, {"id": 2, "expand_passivity_id": 2},
		{"id": 3, "effect_id": 40000, "effect_para": [1, 4]}, {"id": 4, "effect_id": 11301, "effect_para": [3]},
		{"id": 5, "effect_id": 20200, "effect_para": [5, 0]}, {"id": 6, "effect_id": 20200, "effect_para": [6, 0, 0]}])");
	// Monster 1 at place 1 with grid 2 also takes place 2, where monster 3 stands. Monster 4 at
	// place 3 is too large to fit. The 0 is an empty slot: it may share place 1, yet it counts in
	// the numbering.
	Files::Write(
	    folder + "/tables/group_monster_gather.json",
	    R"([{"id": 1, "line_2_monster": [1, 0, 1, 1], "line_2_monster_location": [1, 1, 2, 3], "line_2_grid": [2, 1, 1, 3]}])");
	using testing::EndsWith;
	// Pack() would write rows for drop and food, which this schema does not have, so Packing is
	// run directly.
	EXPECT_THAT(Packing(folder).Run(folder + "/tab"),
	            ElementsAre(EndsWith("row 2: expand_passivity_id: leads back to this skill"),
	                        EndsWith("row 3: effect_para: leads back to this skill"),
	                        EndsWith("row 4: effect_para: leads back to this skill"),
	                        EndsWith("row 5: effect_para: effect 20200 needs 3 parameters"),
	                        EndsWith("row 1: line_2_monster_location: monster 3 overlaps another"),
	                        EndsWith("row 1: line_2_monster_location: monster 4 leaves the grid")));
}
