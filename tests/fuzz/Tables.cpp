// Any table file, whole, cut or with flipped bits, gives rows that can be read through, or a clean fault.

#include "engine/base/Report.h"
#include "game/config/BinaryStream.h"
#include "game/config/CSVTable.h"
#include "game/config/TableRows.h"

using namespace CSV;

namespace {

// Writes a well-formed table: three words, of which the second equals the number of rows, then the
// rows. The id 2 comes twice on purpose, so that repeated ids are tried for every shape.
std::string WholeFile(const TableShape &shape) {
	BinaryStream file;
	for (int word : {0, 3, 0}) file.Write(word);
	for (int id : {1, 2, 2}) {
		file.Write(id);
		for (const Column &column : shape.columns) {
			// Types from Ints on are lists and have their length in front: an Ints column becomes
			// 2, 3, 3, while a single number is just 3. This relies on the order of ColumnType.
			int length = column.type < ColumnType::Ints ? 0 : 2;
			if (length) file.Write(length);
			for (int i = 0; i < std::max(length, 1); i++) {
				if (column.type == ColumnType::Text || column.type == ColumnType::Texts)
					file.Write("text");
				else
					file.Write(3);
			}
		}
		file.Write(0x55AA); // ends a row
	}
	return std::string(file.GetBuffer());
}

/// Three bytes of the plan change one byte of the file; what remains of the plan cuts it.
std::string Damage(std::string file, std::string_view plan) {
	for (; plan.size() >= 3; plan.remove_prefix(3)) {
		// Bytes 1, 44 and 255 mean place 300, which in a file of 200 bytes sets byte 100 to 255.
		// The file is never empty, as WholeFile writes its first words anyway.
		size_t place = uint8_t(plan[0]) << 8 | uint8_t(plan[1]);
		file[place % file.size()] = plan[2];
	}
	// The first byte left over gives the new length in 256ths: 128 halves the file, and even 255
	// shortens it.
	if (!plan.empty()) file.resize(file.size() * uint8_t(plan[0]) / 256);
	return file;
}

template<class T> size_t Sum(const int32_t *member) {
	size_t sum = 0;
	for (T value : List<T>(*reinterpret_cast<const Place<List<T>> *>(member))) {
		// Numbers are compared instead of added, as converting a damaged float to size_t can be
		// undefined.
		if constexpr (std::is_arithmetic_v<T>)
			sum += size_t(value != 0);
		else
			for (char letter : value) sum += size_t(letter);
	}
	return sum;
}

size_t ReadThrough(const TableRows &rows) {
	size_t sum = 0;
	for (size_t i = 0; i < rows.Size(); i++) {
		const CSVRecord *row = rows.Row(i);
		// Find must lead back to this very row, so a table that was accepted may not hold two rows
		// with one id.
		if (rows.Find(row->id()) != row) std::abort();
		auto *member = reinterpret_cast<const int32_t *>(row);
		for (const Column &column : rows.Shape().columns) {
			// The id takes the first 32-bit place and each column one more, so the step comes
			// before the read and also for columns that are not followed.
			member++;
			if (column.type == ColumnType::Text)
				for (char letter : std::string_view(*reinterpret_cast<const Place<std::string_view> *>(member)))
					sum += size_t(letter);
			else if (column.type == ColumnType::Ints)
				sum += Sum<int>(member);
			else if (column.type == ColumnType::Floats)
				sum += Sum<float>(member);
			else if (column.type == ColumnType::Texts)
				sum += Sum<std::string_view>(member);
		}
	}
	return sum;
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int *, char ***) {
	ListenToReports([](Severity, std::string_view) {});
	return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const char *data, size_t size) {
	// For libFuzzer, -1 means that the input is not kept in the corpus.
	if (size < 2) return -1;
	std::string_view input(data + 2, size - 2);
	// Nine bits choose the table: bytes 5 and 1 give 261. The next bit of the second byte chooses
	// between a damaged whole file and the raw input.
	size_t number = uint8_t(data[0]) | size_t(data[1] & 1) << 8;
	const TableShape &shape = AllTables()[number % AllTables().size()]->Shape();
	auto rows = TableRows::Read(shape, data[1] & 2 ? Damage(WholeFile(shape), input) : std::string(input)).rows;
	if (rows && ReadThrough(*rows) == ~size_t(0)) std::abort(); // never, but now it has to read
	return 0;
}
