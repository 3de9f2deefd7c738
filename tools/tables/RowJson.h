#pragma once

#include "engine/base/Json.h"
#include "game/config/BinaryStream.h"
#include "tools/tables/Schema.h"

#include <functional>

/// Rows as people write them, and as they lie in a table file. docs/tables.md explains both.
namespace RowJson {

/// Told about every fault of a row: the column and what is wrong with it.
using Complain = std::function<void(std::string_view column, const std::string &text)>;

/// Adds the row to a table file. Lists that are left out become as long as the others of their group.
void Write(const SchemaTable &table, const Json &row, BinaryStream &file, const Complain &complain);

/// A text in all its languages, as the game's files hold it. Throws std::invalid_argument when it is none.
std::string StoredText(const Json &text);

/// The next row's own bytes, up to and with its end mark; nothing when the file is damaged there.
std::string_view Next(const SchemaTable &table, BinaryStream &file);
/// The row in those bytes, with the columns that differ from 0 or empty.
Json Read(const SchemaTable &table, std::string_view bytes);

/// A table file begins with three numbers; the second is that of its rows.
constexpr size_t HeaderBytes = 12;
/// A whole table file around its rows.
std::string File(int count, std::string_view rows);

}
