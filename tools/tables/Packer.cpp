// Turns the rows in content/tables into the table files that the game loads, and a table file back into rows.
// usage: packer CONTENT_FOLDER OUTPUT_FOLDER
//        packer --dump FILE.dat
//        packer --dump MapData_1   the hex map, as its editor has written it, for content/maps

#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "tools/tables/Packing.h"

#include <fstream>
#include <iostream>
#include <stdexcept>

static std::string ReadFile(const std::filesystem::path &path) {
	std::ifstream input(path, std::ios::binary);
	if (!input) throw std::runtime_error("cannot read " + path.string());
	return {std::istreambuf_iterator<char>(input), {}};
}

/// It lies under the cipher of the saves, or is plain JSON already.
static void DumpMap(const std::string &content) {
	auto settings = Json::Parse(ReadFile(std::filesystem::path(SCHEMA_FOLDER) / "../settings.json"));
	auto bytes = Ciphers::FromBase64(content);
	if (bytes && settings) bytes = Ciphers::AesEcbDecrypt(*bytes, (*settings)["SaveKey"].Text());
	auto map = Json::Parse(bytes.value_or(content));
	if (!map) throw std::runtime_error("that is no map");
	std::cout << map->WritePretty() << "\n";
}

static void Dump(const std::filesystem::path &path) {
	std::string bytes = ReadFile(path);
	if (path.filename() == "MapData_1") return DumpMap(bytes);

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
