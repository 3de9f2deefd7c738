/*
 * Checks the log file under a fixed clock: the form of its entries, which of them reach the
 * console too, and how one run follows another. The fixture ends the engine around each test, so
 * the whole file can be compared as text.
 */
#include "game/app/Log.h"
#include "engine/Engine.h"
#include "engine/base/Report.h"
#include "engine/files/Files.h"
#include "engine/scene/Clock.h"

#include <gtest/gtest.h>

namespace {

struct LogTest : testing::Test {
	void SetUp() override {
		Engine::End();              // with what tests before have logged
		Clock::SetDate(1735660800); // 2025-01-01 00:00 at UTC+8
	}
	void TearDown() override { Engine::End(); }
	// "none" tells a missing file from an empty one.
	static std::string File() { return Files::Read(Log::GetLogPath()).value_or("none"); }
};

TEST_F(LogTest, EntriesCarryTimeAndLevel) {
	testing::internal::CaptureStderr();
	// Without arguments the braces stay as they are.
	Log::Info("only for the file {0}");
	Log::Error("no id:{0} in {1}.csv", 5, "game_para");
	Log::Warning("careful");
	Log::Exception(std::runtime_error("broken"));
	EXPECT_EQ(File(), "2025-01-01 00:00:00  Info   :  only for the file {0}\n\n"
	                  "2025-01-01 00:00:00  Error  :  no id:5 in game_para.csv\n\n"
	                  "2025-01-01 00:00:00  Warning:  careful\n\n"
	                  "2025-01-01 00:00:00  Exception:  broken\n\n");
	std::string console = testing::internal::GetCapturedStderr();
	EXPECT_EQ(console.find("only for"), std::string::npos);
	EXPECT_NE(console.find("no id:5 in game_para.csv"), std::string::npos);
}

TEST_F(LogTest, EachRunBeginsAnewAndEndsWithStop) {
	testing::internal::CaptureStderr();
	Log::Info("first");
	Engine::End();
	// Set once more after End, so that the entry below gets a known time.
	Clock::SetDate(1735660800);
	EXPECT_NE(File().find("first"), std::string::npos) << "kept until there is something new";
	Log::Start();
	ReportError("from the engine");
	Log::Stop();
	Log::Error("late");
	// "first" gave way when the new run logged something. "late" came after Stop, so it reaches
	// only the console.
	EXPECT_EQ(File(), "2025-01-01 00:00:00  Error  :  from the engine\n\n");
	EXPECT_NE(testing::internal::GetCapturedStderr().find("late"), std::string::npos);
}

} // namespace
