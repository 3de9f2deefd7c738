#pragma once

#include "engine/base/Json.h"

#include <initializer_list>
#include <memory>
#include <string>
#include <vector>

struct sqlite3;

namespace Service {

/// The service's database. Values go in through '?' only; rows come out as objects by the names of their columns.
/// What fails throws, which undoes the change under way.
class Store {
public:
	using Values = std::initializer_list<Json>;

	explicit Store(const std::string &file);
	~Store();

	/// Several statements without values.
	void Script(const char *sql);
	/// Undoes the change under way, unless the database has done so itself, as on a full disk.
	void RollBack();
	/// Gives the number of rows that it changed.
	int Run(const char *sql, Values values = {});
	std::vector<Json> Rows(const char *sql, Values values = {});
	/// The first row; null without one.
	Json Row(const char *sql, Values values = {});
	/// Its first column; null without one.
	Json Value(const char *sql, Values values = {});

private:
	void Check(int result) const;
	const std::string file;
	std::unique_ptr<sqlite3, int (*)(sqlite3 *)> database;
};

} // namespace Service
