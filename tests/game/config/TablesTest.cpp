/*
 * Checks the way of a table from its file to its rows: reading and its faults, downloaded files
 * before packaged ones, reloading, lists inside a row, and rows changed by a test. Para and
 * TableFile build files byte by byte, so that a case can spoil one place. The fixture removes the
 * download folder at both ends and collects reports, whose exact list many of the tests compare.
 * Reading, loading and reloading differ in what a fault leaves behind, which is what to watch when
 * changing them.
 */
#include "engine/base/Report.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "game/config/BinaryStream.h"
#include "game/config/CSVManager.h"
#include "tables/drop_def.h"
#include "tables/game_para.h"
#include "tables/word_stock.h"
#include "tests/game/config/ChangedRows.h"

#include <gmock/gmock.h>

#include <filesystem>

using CSV::game_para;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// One row of game_para as it lies in a file.
std::string Para(int id, float para, int end = 0x55AA) {
	BinaryStream row;
	row.Write(id);
	row.Write(para);
	row.Write("why");
	// The mark that closes a row. Another value here, such as 0, makes the reader call the row
	// damaged.
	row.Write(end);
	return std::string(row.GetBuffer());
}

// The count is the middle one of three header words and need not agree with the rows, so a case
// can promise too many or too few. The rows are appended without a length before them.
std::string TableFile(int count, const std::string &rows) {
	BinaryStream file;
	for (int word : {7, count, 7}) file.Write(word);
	file.Write(rows, false);
	return std::string(file.GetBuffer());
}

/// Collects what is reported, and begins and ends without downloaded tables.
class Tables : public testing::Test {
protected:
	Tables() {
		Files::Remove(Downloads);
		ListenToReports([this](Severity, std::string_view text) { reports.emplace_back(text); });
	}
	~Tables() {
		Files::Remove(Downloads);
		ResetGlobals();
	}
	// Puts a file where loading looks before it turns to the packaged tables.
	void Download(const std::string &table, const std::string &bytes) {
		Files::MakeFolder(Downloads);
		Files::Write(Downloads + "/" + table + ".dat", bytes);
	}

	const std::string Downloads = Paths::Data() + "/tab";
	std::vector<std::string> reports;
};

} // namespace

TEST_F(Tables, AllLoad) {
	EXPECT_TRUE(CSVManager::LoadAll("tab"));
	EXPECT_EQ(CSVManager::DamagedFile(), "");
	EXPECT_THAT(reports, ElementsAre());
	// To be changed along with the number of tables.
	EXPECT_EQ(CSV::TablesToLoad().size(), 317);
}

TEST_F(Tables, FilesGiveTheRowsBeforeTheirFault) {
	using Fault = CSV::TableRows::Fault;
	std::string two = Para(5, 0.5f) + Para(-3, 2);
	// The id and the number take four bytes each, so the length of the text lies in bytes 8 to 11,
	// lowest first. 7f in byte 8 makes it 127, more than what follows; ff in byte 11 makes it
	// negative.
	std::string longText = Para(8, 1);
	longText[8] = '\x7f'; // of the text's length
	std::string negative = longText;
	negative[11] = '\xff';
	// Rows before a fault are kept. "cut" lacks the last byte of its second end mark and so keeps
	// one row. A repeated id is no fault: the first row stays, which the 0.5 below confirms, and
	// the count still agrees.
	struct {
		std::string name, bytes;
		Fault fault;
		size_t rows;
	} cases[] = {
	    {"whole", TableFile(2, two), Fault::None, 2},
	    {"no rows", TableFile(0, ""), Fault::None, 0},
	    {"same id", TableFile(3, two + Para(5, 9)), Fault::None, 2},
	    {"wrong end mark", TableFile(3, two + Para(8, 1, 0)), Fault::Damaged, 2},
	    {"cut", TableFile(2, two.substr(0, two.size() - 1)), Fault::Damaged, 1},
	    {"text beyond the end", TableFile(3, two + longText), Fault::Damaged, 2},
	    {"negative length", TableFile(3, two + negative), Fault::Damaged, 2},
	    {"more rows promised", TableFile(3, two), Fault::WrongCount, 2},
	    {"far more rows promised", TableFile(2000000000, two), Fault::WrongCount, 2},
	    {"fewer rows promised", TableFile(1, two), Fault::WrongCount, 1},
	    {"less than a header", "12345", Fault::Damaged, 0},
	};
	for (auto &file : cases) {
		SCOPED_TRACE(file.name);
		auto [rows, fault] = CSV::TableRows::Read(game_para::ms_table.Shape(), file.bytes);
		EXPECT_EQ(fault, file.fault);
		EXPECT_EQ(rows ? rows->Size() : 0, file.rows);
		// Without rows there may be no table object at all, so Find must not be reached.
		if (!file.rows) continue;
		auto *first = static_cast<const game_para *>(rows->Find(5));
		EXPECT_EQ(first->para(), 0.5f);
		EXPECT_EQ(first->tips(), "why");
	}
	EXPECT_THAT(reports, ElementsAre("same id:5 has existed in game_para.csv"));
}

TEST_F(Tables, DownloadedFilesGoFirstUnlessDamaged) {
	Download("game_para", TableFile(1, Para(77777, 1)));
	EXPECT_TRUE(CSVManager::LoadAll("tab"));
	EXPECT_TRUE(game_para::Find(77777));

	// Two rows are promised and one follows. Loading still succeeds, as the packaged table takes
	// the place of the download, and row 77777 is gone with it.
	Download("game_para", TableFile(2, Para(77777, 1)));
	EXPECT_TRUE(CSVManager::LoadAll("tab"));
	EXPECT_FALSE(game_para::Find(77777));
	EXPECT_THAT(reports,
	            ElementsAre("load csv dat: " + Downloads + "/game_para.dat, failed.", "line number not match."));
}

TEST_F(Tables, LoadingStopsAtTheFirstFault) {
	auto tables = CSV::TablesToLoad();
	// A table of no rows is whole, so the first one loads from its download and the second, found
	// nowhere, is where loading stops.
	Download(tables[0]->Name(), TableFile(0, ""));
	EXPECT_FALSE(CSVManager::LoadAll("nowhere"));
	EXPECT_EQ(CSVManager::DamagedFile(), Paths::Packaged() + "/nowhere/" + tables[1]->Name() + ".dat");
	EXPECT_TRUE(tables[0]->Rows());
	EXPECT_FALSE(tables[1]->Rows());
	EXPECT_FALSE(tables[2]->Rows());
}

TEST_F(Tables, ReloadingReplacesRowsOnlyWithWholeOnes) {
	Download("game_para", TableFile(2, Para(1, 10) + Para(2, 20)));
	CSVManager::LoadAll("nowhere");
	ASSERT_TRUE(CSVManager::ReLoad("game_para"));
	// Held across the next reload on purpose: row 2 leaves the table, but the old row can still be
	// read and says 20.
	const game_para *held = game_para::Get(2);

	Download("game_para", TableFile(1, Para(1, 11)));
	EXPECT_TRUE(CSVManager::ReLoad("game_para"));
	EXPECT_EQ(game_para::Get(1)->para(), 11);
	EXPECT_FALSE(game_para::Find(2));
	EXPECT_EQ(held->para(), 20);

	Download("game_para", TableFile(2, Para(1, 12)));
	// A wrong count, too high here and too low further down, leaves the rows of the last good
	// reload in place.
	EXPECT_FALSE(CSVManager::ReLoad("game_para"));
	EXPECT_EQ(game_para::Get(1)->para(), 11);

	std::string rows = Para(1, 13) + Para(2, 23);
	Download("game_para", TableFile(1, rows));
	EXPECT_FALSE(CSVManager::ReLoad("game_para"));
	Download("game_para", TableFile(2, rows));
	EXPECT_TRUE(CSVManager::ReLoad("game_para"));
	EXPECT_EQ(game_para::ms_table.size(), 2);

	reports.clear();
	// Table names are compared with their case. Of the two lookups, Get reports an id that is not
	// there, while Find stays silent.
	EXPECT_FALSE(CSVManager::ReLoad("Game_para"));
	EXPECT_FALSE(game_para::Get(3));
	EXPECT_THAT(reports, ElementsAre("create方法不存在", "no id:3 in game_para.csv"));
}

TEST_F(Tables, ListsAreReadWithinTheirBounds) {
	OnlyRows drops(CSV::drop_def::ms_table, R"([{"id": 4, "desc": "odd", "item_id": [1, -2, 3], "num_para": [0.5]}])");
	const CSV::drop_def *drop = CSV::drop_def::Get(4);
	EXPECT_THAT(std::vector<int>(drop->item_id()), ElementsAre(1, -2, 3));
	EXPECT_EQ(drop->item_id()[2], 3);
	EXPECT_EQ(drop->num_para()[0], 0.5f);
	// Outside the list the value is 0. Index 3 is asked for twice but reported once.
	for (int i : {3, 3, -1}) EXPECT_EQ(drop->item_id()[i], 0);
	EXPECT_THAT(reports, ElementsAre("drop_def 4: item_id has no element 3", "drop_def 4: item_id has no element -1"));
}

TEST_F(Tables, TestsChangeRowsForAWhile) {
	OnlyRows words(CSV::word_stock::ms_table,
	               R"([{"id": 1, "desc": "one", "tips": "kept"}, {"id": 2, "desc": "two"}])");
	{
		// Row 3 is written first but comes last: changed rows keep their place and new ones
		// follow. The tips of row 1 are not mentioned and stay.
		ChangedRows more(CSV::word_stock::ms_table, R"([{"id": 3, "desc": "three"}, {"id": 1, "desc": "eins"}])");
		std::vector<std::string_view> texts;
		for (const CSV::word_stock &word : CSV::word_stock::ms_table) texts.push_back(word.desc());
		EXPECT_THAT(texts, ElementsAre("eins", "two", "three"));
		EXPECT_EQ(CSV::word_stock::Get(1)->tips(), "kept");
	}
	// The inner rows have given way to those of OnlyRows, not to the packaged table.
	EXPECT_EQ(CSV::word_stock::Get(1)->desc(), "one");
	EXPECT_FALSE(CSV::word_stock::Find(3));
	// The table has no column "text", and a wrong name throws instead of being passed over.
	EXPECT_THROW(ChangedRows(CSV::word_stock::ms_table, R"([{"id": 1, "text": ""}])"), std::runtime_error);
}
