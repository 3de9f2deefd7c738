#include "service/core/Store.h"

#include "service/core/StoreTwin.h"

#include <sqlite3.h>
#include <sys/stat.h>

#include <stdexcept>

namespace Service {

namespace {

constexpr int LongestLock = 2000; ///< milliseconds that another game on the same folder may keep us waiting

int Bind(sqlite3_stmt *statement, int place, const Json &value) {
	switch (value.Type()) {
	case Json::Kind::Null: return sqlite3_bind_null(statement, place);
	case Json::Kind::Bool: return sqlite3_bind_int(statement, place, value.Bool());
	case Json::Kind::Int: return sqlite3_bind_int64(statement, place, value.Int64());
	default: {
		std::string text = value.AsText();
		return sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
	}
	}
}

Json Column(sqlite3_stmt *statement, int column) {
	int type = sqlite3_column_type(statement, column);
	if (type == SQLITE_NULL) return {};
	if (type == SQLITE_INTEGER) return int64_t(sqlite3_column_int64(statement, column));
	auto *text = reinterpret_cast<const char *>(sqlite3_column_text(statement, column));
	return std::string(text, size_t(sqlite3_column_bytes(statement, column)));
}

} // namespace

Store::Store(const std::string &file) : file(file), database(nullptr, sqlite3_close) {
	StoreTwin::StepIn(file);
	chmod(file.c_str(), S_IRUSR | S_IWUSR); // earlier versions let everybody read it
	sqlite3 *opened = nullptr;
	int result = sqlite3_open(file.c_str(), &opened);
	database.reset(opened);
	Check(result);
	sqlite3_busy_timeout(opened, LongestLock);
	Script("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
}

Store::~Store() {
	database.reset();
	StoreTwin::Renew(file);
}

void Store::Check(int result) const {
	if (result != SQLITE_OK && result != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(database.get()));
}

void Store::Script(const char *sql) { Check(sqlite3_exec(database.get(), sql, nullptr, nullptr, nullptr)); }

void Store::RollBack() { sqlite3_exec(database.get(), "ROLLBACK", nullptr, nullptr, nullptr); }

std::vector<Json> Store::Rows(const char *sql, Values values) {
	sqlite3_stmt *statement = nullptr;
	Check(sqlite3_prepare_v2(database.get(), sql, -1, &statement, nullptr));
	std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> owned(statement, sqlite3_finalize);
	int place = 0, result = 0;
	for (const Json &value : values) Check(Bind(statement, ++place, value));
	std::vector<Json> rows;
	while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
		Json &row = rows.emplace_back();
		for (int column = 0; column < sqlite3_column_count(statement); column++)
			row.Set(sqlite3_column_name(statement, column), Column(statement, column));
	}
	Check(result);
	return rows;
}

int Store::Run(const char *sql, Values values) {
	Rows(sql, values);
	return sqlite3_changes(database.get());
}

Json Store::Row(const char *sql, Values values) {
	std::vector<Json> rows = Rows(sql, values);
	return rows.empty() ? Json() : std::move(rows.front());
}

Json Store::Value(const char *sql, Values values) {
	Json row = Row(sql, values);
	return row.IsNull() ? Json() : row.Members().front().second;
}

} // namespace Service
