/*
 * Stamps a save with the time at which it began and tells whether the files read from a slot share
 * one stamp.
 */
#include "game/save/files/FileToken.h"

#include "engine/base/DateTime.h"
#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/MainApp.h"
#include "game/app/text/TimeFormat.h"

#include <set>

static Global<std::set<std::string>> verifyTokenList;

void FileToken::Init() {
	token = time = AsText(int64_t(TimeFormat::GetNowSecondsTime()));
	dateTime = DateTime::From(Clock::LocalDate()).Text();
}

void FileToken::ClearVerifyToken() { verifyTokenList->clear(); }
void FileToken::AddVerifyToken(const std::string &token) { verifyTokenList->insert(token); }
bool FileToken::VerifyToken() {
	// The set drops repeats, so size 1 means equal tokens; with none gathered it is 0.
	return verifyTokenList->size() == 1 || (*MainApp::Me && (*MainApp::Me)->allowMultipleFileToken);
}
