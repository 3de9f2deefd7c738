#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// A JSON value. Members keep the order in which they were added; a text that was parsed and written again
/// keeps its numbers as they were spelled.
class Json {
public:
	enum class Kind : uint8_t { Null, Bool, Int, Double, Text, Array, Object };
	using Member = std::pair<std::string, Json>;

	Json();
	Json(std::nullptr_t);
	Json(bool value);
	Json(int32_t value);
	Json(uint32_t value);
	Json(int64_t value);
	Json(uint64_t value);
	Json(float value); ///< keeps the float's short spelling: 0.1f is written 0.1
	Json(double value);
	Json(std::string value);
	Json(std::string_view value);
	Json(const char *value);
	Json(const Json &);
	Json(Json &&) noexcept;
	Json &operator=(const Json &);
	Json &operator=(Json &&) noexcept;
	~Json();

	static Json Object();
	static Json Array();
	/// Nothing when the text is not one whole JSON value or is nested deeper than 200 levels; `error` then
	/// says what is wrong and where.
	static std::optional<Json> Parse(std::string_view text, std::string *error = nullptr);

	/// Compact text: no blanks, whole doubles with ".0", damaged UTF-8 replaced, infinite numbers as null.
	std::string Write() const;
	/// The same over several lines, for files that people read.
	std::string WritePretty() const;

	Kind Type() const { return kind; }
	bool IsNull() const { return kind == Kind::Null; }
	bool IsObject() const { return kind == Kind::Object; }
	bool IsArray() const { return kind == Kind::Array; }
	bool IsNumber() const { return kind == Kind::Int || kind == Kind::Double; }
	bool IsText() const { return kind == Kind::Text; }

	/// The value as the type asked for, where it can be read as one (also from its text), else `otherwise`.
	int Int(int otherwise = 0) const;
	int64_t Int64(int64_t otherwise = 0) const;
	double Double(double otherwise = 0) const;
	float Float(float otherwise = 0) const;
	bool Bool(bool otherwise = false) const;
	/// A text's own characters; other values as they would be written, and null as "".
	std::string AsText() const;
	/// A text's own characters without a copy; "" for other values.
	std::string_view Text() const;

	/// The member or element; a shared null value where there is none.
	const Json &operator[](std::string_view key) const;
	const Json &operator[](size_t index) const;
	const Json &operator[](const char *key) const { return (*this)[std::string_view(key)]; }
	const Json &operator[](int index) const { return (*this)[size_t(index)]; }
	bool Has(std::string_view key) const;
	/// Members or elements; 0 for other values.
	size_t Size() const;

	/// Sets a member, at the end when it is new. Null becomes an object first.
	Json &Set(std::string_view key, Json value);
	bool Erase(std::string_view key);
	/// Adds an element. Null becomes an array first.
	Json &Add(Json value);

	/// To walk over them; empty for other values.
	const std::vector<Member> &Members() const;
	const std::vector<Json> &Elements() const;

	/// Equal kind and content; members in any order.
	bool operator==(const Json &) const;

private:
	friend class JsonWriter;
	struct Content;
	struct Reader;
	Kind kind = Kind::Null;
	union {
		bool truth;
		int64_t whole = 0;
		double number;
	};
	std::unique_ptr<Content> content; ///< text, elements or members; or a number's spelling, where it is unusual
};

/// Writes JSON straight to text, without values in between. Numbers that are not finite become null.
class JsonWriter {
public:
	std::string text;

	void BeginObject();
	void EndObject();
	void BeginArray();
	void EndArray();
	void Key(std::string_view key);
	/// A key that is written often is spelled once: quoted, with what must be escaped.
	static std::string Spelled(std::string_view key);
	void SpelledKey(std::string_view spelled);
	void Value(bool value);
	void Value(int32_t value);
	void Value(uint32_t value);
	void Value(int64_t value);
	void Value(uint64_t value);
	void Value(float value);
	void Value(double value);
	void Value(std::string_view value);
	void Value(const std::string &value) { Value(std::string_view(value)); }
	void Value(const char *value) { Value(std::string_view(value)); }
	void Value(const Json &value);
	void Null();

private:
	void Separate();
	template<class T>
	void Whole(T value);
	bool comma = false;
};
