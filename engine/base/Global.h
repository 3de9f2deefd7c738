#pragma once

#include <memory>
#include <type_traits>
#include <utility>

/// One piece of mutable static state. Every such piece is declared through Global<T>, so that a whole
/// game can end and the next begin in the same process.
class GlobalBase {
public:
	GlobalBase(const GlobalBase &) = delete;
	GlobalBase &operator=(const GlobalBase &) = delete;

protected:
	GlobalBase();
	virtual ~GlobalBase();
	virtual void Reset() = 0;
	virtual void Stop() {}

private:
	friend void ResetGlobals();
	friend void StopThreads();
	GlobalBase *next = nullptr, *previous = nullptr;
};

/// Puts every Global back to what it was declared with, after StopThreads().
void ResetGlobals();

/// Calls StopThreads() of every Global's value that has it, so that nothing runs beside the main thread any more.
/// The program does this before it ends.
void StopThreads();

/// Reads and writes like a T. `Global<int> count{3};` is 3 again in the next game.
/// The start value must be copyable; a T without one is built anew.
template<class T>
class Global final : public GlobalBase {
public:
	Global() : value() {}
	Global(T begin) requires std::is_copy_constructible_v<T> : start(std::make_unique<const T>(begin)), value(std::move(begin)) {}

	T &operator*() { return value; }
	const T &operator*() const { return value; }
	operator T &() { return value; }
	operator const T &() const { return value; }
	Global &operator=(T next) {
		value = std::move(next);
		return *this;
	}
	/// Whether a pointer, a Ref or an optional holds something: `if (MainPanel::Me)`.
	explicit operator bool() const
		requires requires(const T &t) { t.operator->(); }
	{
		return bool(value);
	}
	/// Reaches through to what a pointer, a Ref or an optional holds, and else to the value itself.
	decltype(auto) operator->() {
		if constexpr (requires(T &t) { t.operator->(); }) return (value);
		else if constexpr (std::is_pointer_v<T>) return static_cast<T>(value);
		else return &value;
	}

private:
	void Stop() override {
		if constexpr (requires(T &t) { t.StopThreads(); }) value.StopThreads();
	}
	void Reset() override {
		if constexpr (std::is_copy_constructible_v<T>) {
			if (start) {
				value = *start;
				return;
			}
		}
		// Built anew rather than assigned: a signal, for one, keeps its handlers when another is assigned to it.
		value.~T();
		new (&value) T();
	}

	std::unique_ptr<const T> start; ///< none: a T without one
	T value;
};
