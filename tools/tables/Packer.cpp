// Turns the rows in content/tables into the table files that the game loads, and a table file back into rows.
// usage: packer CONTENT_FOLDER OUTPUT_FOLDER
//        packer --dump FILE.dat

#include "engine/base/Texts.h"
#include "tools/tables/Packing.h"

#include <fstream>
#include <iostream>
#include <stdexcept>

static void Dump(const std::filesystem::path &path) {
	std::ifstream input(path, std::ios::binary);
	if (!input) throw std::runtime_error("cannot read " + path.string());
	std::string bytes{std::istreambuf_iterator<char>(input), {}};

	Schema schema = Schema::Read(SCHEMA_FOLDER);
	auto table = schema.tables.find(path.stem().string());
	if (table == schema.tables.end()) throw std::runtime_error("there is no table " + path.stem().string());
	BinaryStream file{std::span<char>(bytes)};
	file.Take(RowJson::HeaderBytes);
	std::string text;
	while (!file.Eof()) {
		std::string_view row = RowJson::Next(table->second, file);
		if (row.empty()) throw std::runtime_error(Format("{0} is damaged at byte {1}", path.string(), file.Position()));
		text += (text.empty() ? "\n\t" : ",\n\t") + RowJson::Read(table->second, row).Write();
	}
	std::cout << "[" << text << "\n]\n";
}

int main(int count, char **arguments) try {
	if (count != 3) throw std::runtime_error("usage: packer CONTENT_FOLDER OUTPUT_FOLDER, or packer --dump FILE.dat");
	if (std::string_view(arguments[1]) == "--dump") {
		Dump(arguments[2]);
		return 0;
	}
	auto faults = Packing(arguments[1]).Run(arguments[2]);
	for (const std::string &fault : faults) std::cerr << fault << "\n";
	return faults.empty() ? 0 : 1;
} catch (const std::exception &error) {
	std::cerr << error.what() << "\n";
	return 1;
}
