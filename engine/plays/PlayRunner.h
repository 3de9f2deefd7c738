#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Plays a script through the real program (docs/plays.md). The game runs as a process of its own, driven over a pipe,
/// so that the play outlives a killed game.
class PlayRunner {
public:
	struct Options {
		std::string program;             ///< path of the game
		std::vector<std::string> extra;  ///< options handed on to it
		std::string date;                ///< "yyyy-MM-dd HH:mm:ss", local time
		uint64_t seed = 1;
	};
	explicit PlayRunner(Options options) : options(std::move(options)) {}
	~PlayRunner() { Kill(); }

	/// Prints the first line that fails, with the reason. The program's exit code: 0 when all went well. For "-" the
	/// lines come from the standard input, and each is answered with the game's date and, if it failed, the reason.
	int Run(const std::string &file);

	/// The other end, a game with the option `--driven`: carries out what arrives on the standard input until that ends
	/// or the game does.
	static void Serve();
	/// The game has logged an error, which fails a play that does not expect it. From any thread.
	static void Complain(std::string_view error);
	/// From now on errors are kept for the play; called before the game starts.
	static void Listen();

private:
	/// False when a line failed, which has been printed.
	bool Play(const std::string &file, int depth);
	int Converse();
	/// Empty when the line succeeded. Included files are named from that folder.
	std::string DoLine(std::string_view line, const std::string &from, int depth);
	/// Empty when the line succeeded.
	std::string Do(std::string_view line);
	std::string Restart();
	std::optional<std::string> ReadLine(std::string &problem);
	bool Start();
	void Kill();
	/// Lets the game end by itself, as when its window is closed; says what went wrong.
	std::string Finish();
	/// Empty when the line succeeded.
	std::string Ask(std::string_view line);

	Options options;
	int process = -1, toGame = -1, fromGame = -1;
	bool wasStarted = false;
	std::string folder;                ///< of the play
	std::vector<std::string> expected; ///< parts of errors that do not fail it
	std::string received;
};
