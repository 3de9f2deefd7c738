/*
 * Runs the real program in a window on a virtual X screen and checks that it obeys the mouse, a
 * change of size, a signal and the loss of the screen. The test speaks with it over two pipes, one
 * command and one answer at a time, while xdotool plays the part of the user's hand. The screen
 * has to run first, since its first line of output gives the display number that the others need.
 */
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "tests/SourceFolder.h"
#include "tests/TempFolder.h"

#include <csignal>
#include <filesystem>
#include <gmock/gmock.h>
#include <optional>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

/// A program that runs beside the test and is asked and answers line by line. It ends with the test.
class Beside {
public:
	// Takes the words by value, because the argument list points into them and they must live
	// until the program has been started. The list has to end with a null pointer.
	explicit Beside(std::vector<std::string> words) {
		std::vector<char *> arguments;
		for (auto &word : words) arguments.push_back(word.data());
		arguments.push_back(nullptr);
		int down[2], up[2];
		if (pipe(down) != 0 || pipe(up) != 0) std::abort();
		posix_spawn_file_actions_t ends;
		posix_spawn_file_actions_init(&ends);
		posix_spawn_file_actions_adddup2(&ends, down[0], STDIN_FILENO);
		posix_spawn_file_actions_adddup2(&ends, up[1], STDOUT_FILENO);
		// After the copies to standard input and output the child gives up the original ends. If
		// it kept the writing end of its own input, it would never see that input end.
		for (int end : {down[0], down[1], up[0], up[1]}) posix_spawn_file_actions_addclose(&ends, end);
		EXPECT_EQ(posix_spawnp(&process, arguments[0], &ends, nullptr, arguments.data(), environ), 0) << words[0];
		posix_spawn_file_actions_destroy(&ends);
		// The test drops the child's ends as well. Otherwise reading would not end when the child
		// does, and Line would wait for ever.
		close(down[0]);
		close(up[1]);
		to = fdopen(down[1], "w");
		from = fdopen(up[0], "r");
	}
	// Closing the input lets the program finish by itself, and the signal ends one that does not
	// listen. waitpid then waits until it is gone, so that no dead process is left behind.
	~Beside() {
		fclose(to);
		kill(process, SIGTERM);
		waitpid(process, nullptr, 0);
		fclose(from);
	}

	// Waits until a line arrives. When the program has ended without one, the answer is "nothing".
	std::string Line() {
		char line[4096];
		return fgets(line, sizeof line, from) ? std::string(Trim(line)) : "nothing";
	}
	/// What the game has against a command of a play; empty when it went well.
	std::string Play(const std::string &command) {
		constexpr size_t Date = 19; // begins each answer
		fputs((command + "\n").c_str(), to);
		// Output to a pipe is buffered. Without the flush the command would stay here while Line
		// waits for its answer.
		fflush(to);
		std::string answer = Line();
		// An answer shorter than a date, such as the "nothing" of Line, has no date to cut off and
		// is passed on whole.
		return answer.size() < Date ? answer : std::string(Trim(answer.substr(Date)));
	}

private:
	pid_t process = 0;
	FILE *to = nullptr, *from = nullptr;
};

/// Width and height, from the head of a PNG file.
std::string SizeOf(const std::string &picture) {
	std::string head = Files::Read(picture).value_or("").substr(0, 24);
	if (head.size() < 24) return "no picture";
	// Width and height are four bytes each, highest first, at 16 and 20. The lower two are enough
	// up to 65535: 900 is 3 * 256 + 132. Without the cast a byte such as 132 could count as
	// negative.
	auto number = [&](int at) { return uint8_t(head[at + 2]) * 256 + uint8_t(head[at + 3]); };
	return Format("{0}x{1}", number(16), number(20));
}

/// The game at a window of its own, on a screen that is no one else's.
class Window : public testing::Test {
protected:
	TempFolder folder;
	// The order of the members matters: the screen starts first and, as they go in reverse, ends
	// after the game. It is optional so that a test can take it away early.
	std::optional<Beside> screen{std::in_place, std::vector<std::string>{"Xvfb", "-displayfd", "1", "-screen", "0",
	                                                                     "1366x768x24", "-nolisten", "tcp"}};
	// The server writes the number of its display to standard output once it has one, so this line
	// also waits for it to start.
	std::string display = "DISPLAY=:" + screen->Line();
	// The libraries that draw without a graphics card keep some memory for themselves.
	Beside game{{"env", "-C", SourceFolder(), display, "SDL_VIDEODRIVER=x11", "SDL_AUDIODRIVER=dummy",
	             "ASAN_OPTIONS=detect_leaks=0", Paths::Packaged() + "/../keldmoor", "--play", "-", "--data",
	             folder.path, "--language", "en", "--size", "1024x700"}};

	// Starts a program for one command, and its end kills that program. Commands that print
	// nothing are therefore followed by an echo, so that Line waits until xdotool is done.
	std::string Hand(const std::string &does) const {
		return Beside({"env", display, "sh", "-c", "xdotool " + does}).Line();
	}
};

} // namespace

TEST_F(Window, TakesPressesAndSizesAndEndsByASignal) {
	for (const char *command : {"begin second-start", "tap GuidePanel/Pass", "wait 2", "touch 110001",
	                            "until \"There is a note in the bottle\"", "wait 1"})
		ASSERT_EQ(game.Play(command), "") << command;

	const std::string window = Hand("search --onlyvisible --name Keldmoor");
	for (int lines = 0; lines < 4; lines++) {
		EXPECT_EQ(game.Play("see HintPlotPanel"), "");
		Hand("mousemove --window " + window + " 512 350 mousedown 1 && echo down");
		// Lets the game run between press and release, so that it sees the button held down.
		game.Play("wait 0.2");
		Hand("mouseup 1 && echo up");
		game.Play("wait 4");
	}
	EXPECT_EQ(game.Play("gone HintPlotPanel"), "");

	Hand("windowsize --sync " + window + " 900 640 && echo sized");
	game.Play("wait 1");
	EXPECT_EQ(game.Play("shot " + folder / "small.png"), "");
	EXPECT_EQ(SizeOf(folder / "small.png"), "900x640");

	ASSERT_EQ(kill(ToInt(Hand("getwindowpid " + window)), SIGTERM), 0);
	// The signal may be noticed only after this command has been taken, so its answer is not
	// checked. The next one must find the game ended.
	game.Play("wait 0.1");
	EXPECT_EQ(game.Play("wait 0.1"), "the game has ended");
}

TEST_F(Window, EndsInOrderWhenTheScreenGoesAway) {
	ASSERT_EQ(game.Play("begin ashore"), "");
	ASSERT_EQ(game.Play("wait 2"), "");
	// Taken from the clock of the file system, so that it can be compared with the time of the
	// file. A later time proves that the game saved when it lost its screen.
	auto before = std::filesystem::file_time_type::clock::now();
	screen.reset();
	game.Play("wait 0.1");
	EXPECT_EQ(game.Play("wait 0.1"), "the game has ended");
	EXPECT_GT(std::filesystem::last_write_time(folder / "SaveResult.txt"), before);
}
