/*
 * Times the loading of binary tables and the search for a row by its id. The files are generated
 * from each table's own column types, so they follow the tables when columns change. Loading is
 * set against a plain read of the same files, and the table's search against an unordered_map over
 * the same rows.
 */
#include "benches/Bench.h"
#include "engine/base/Random.h"
#include "game/config/BinaryStream.h"
#include "game/config/CSVTable.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <unordered_map>

using CSV::ColumnType;
using CSV::TableRows;

namespace {

// Relies on the order of ColumnType: what stands before Text is written as a whole number, what
// stands behind it as a list. A list is its length and then that many texts or numbers, so the
// recursion goes one level deep. A length of 0 writes no elements.
void WriteValue(ColumnType type, BinaryStream &file) {
	if (type == ColumnType::Text) {
		file.Write(std::string(size_t(Random::Range(0, 60)), 'x'));
	} else if (type < ColumnType::Text) {
		file.Write(Random::Range(0, 1000));
	} else {
		int length = Random::Range(0, 6);
		file.Write(length);
		ColumnType element = type == ColumnType::Texts ? ColumnType::Text : ColumnType::Int;
		while (length--) WriteValue(element, file);
	}
}

// The rows are written first, because the header in front of them holds their count. Ids go up in
// steps of seven: 7, 14, 21. The last row is finished even when it passes the wanted size, so a
// file is a little larger than asked.
std::string TableFile(const CSV::TableShape &shape, size_t bytes) {
	BinaryStream rows, file;
	int count = 0;
	while (rows.Length() < bytes) {
		rows.Write(++count * 7);
		for (const CSV::Column &column : shape.columns) WriteValue(column.type, rows);
		rows.Write(0x55AA);
	}
	for (int word : {0, count, 0}) file.Write(word);
	file.Write(rows.GetBuffer(), false);
	return std::string(file.GetBuffer());
}

/// 64 MB of rows over all tables.
class TableFiles : public BenchFixture {
public:
	void SetUp(benchmark::State &) override {
		std::filesystem::create_directories(folder);
		// Set up again for a repetition, the sum would otherwise count the files twice.
		bytes = 0;
		for (const CSV::CSVTable *table : CSV::TablesToLoad()) {
			// Equal shares: with four tables each would get 16 MiB.
			std::string file = TableFile(table->Shape(), (64 << 20) / CSV::TablesToLoad().size());
			std::ofstream(PathOf(table), std::ios::binary) << file;
			bytes += file.size();
		}
	}
	void TearDown(benchmark::State &) override { std::filesystem::remove_all(folder); }

	std::string PathOf(const CSV::CSVTable *table) const { return folder / table->Name(); }

	/// Seconds to bring the same bytes into memory without understanding them.
	double ReadPlainly() const {
		auto begin = std::chrono::steady_clock::now();
		std::vector<std::unique_ptr<char[]>> files;
		for (const CSV::CSVTable *table : CSV::TablesToLoad()) {
			size_t size = std::filesystem::file_size(PathOf(table));
			// Left uninitialized, so that clearing the memory does not count as reading. The
			// buffers are released only after the time is taken.
			files.push_back(std::make_unique_for_overwrite<char[]>(size));
			std::ifstream(PathOf(table), std::ios::binary).read(files.back().get(), std::streamsize(size));
		}
		return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
	}

	const std::filesystem::path folder = std::filesystem::temp_directory_path() / "keldmoor-bench";
	size_t bytes;
};

BENCHMARK_DEFINE_F(TableFiles, Load)(benchmark::State &state) {
	double loading = 0, reading = 0;
	size_t memory = 0;
	for (auto _ : state) {
		// Reads the files just before they are loaded, so that the load meets them in the system's
		// cache. This stays out of the iteration's time, which is set by hand.
		reading += ReadPlainly();
		auto begin = std::chrono::steady_clock::now();
		// Holds the tables until the end of the pass, for their sizes to be summed; releasing them
		// is not timed.
		std::vector<std::shared_ptr<const TableRows>> tables;
		for (const CSV::CSVTable *table : CSV::TablesToLoad())
			tables.push_back(TableRows::Load(table->Shape(), PathOf(table)).rows);
		double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
		state.SetIterationTime(seconds);
		loading += seconds;
		// Starts anew, so the counter shows one full set of tables and not the sum of twenty.
		memory = 0;
		for (auto &rows : tables) memory += rows->Bytes();
	}
	// Loading in 0.6 seconds what is read in 0.2 gives 3.
	state.counters["time/plain read"] = loading / reading;
	state.counters["memory/file"] = double(memory) / double(bytes);
}
BENCHMARK_REGISTER_F(TableFiles, Load)->UseManualTime()->Iterations(20);

/// A table of some thousand rows, asked for them in no order.
class TableLookup : public BenchFixture {
public:
	void SetUp(benchmark::State &) override {
		const CSV::TableShape &shape = CSV::FindTable("monster_def")->Shape();
		rows = TableRows::Read(shape, TableFile(shape, 1 << 20)).rows;
		// The map points into the rows and does not own them, so `rows` has to be kept beside it.
		for (size_t i = 0; i < rows->Size(); i++) map[rows->Row(i)->id()] = rows->Row(i);
		// Draws a row's number and turns it into its id: 2 asks for 14.
		for (int i = 0; i < 4096; i++) ids.push_back(Random::Range(1, int(rows->Size())) * 7);
	}

	std::shared_ptr<const TableRows> rows;
	std::unordered_map<int, const CSV::CSVRecord *> map;
	std::vector<int> ids;
};

BENCHMARK_F(TableLookup, UnorderedMap)(benchmark::State &state) {
	size_t i = 0;
	// Goes round the drawn ids, and reads the record found, as the benchmark below does, so that
	// the two differ only in the search.
	for (auto _ : state) benchmark::DoNotOptimize(map.find(ids[++i % ids.size()])->second->id());
}

BENCHMARK_F(TableLookup, Find)(benchmark::State &state) {
	size_t i = 0;
	for (auto _ : state) benchmark::DoNotOptimize(rows->Find(ids[++i % ids.size()])->id());
}

} // namespace
