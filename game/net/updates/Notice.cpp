/*
 * Keeps one notice in an enciphered record and mirrors it in two globals. ReadNotice sets the
 * defaults before it looks at the record, so a missing or incomplete one leaves the id 1 and no
 * text.
 */
#include "game/net/updates/Notice.h"

#include "game/app/Log.h"
#include "game/net/updates/EncryptHelper.h"
#include "game/save/files/GameFilePath.h"

Global<int> Notice::NoticeID{1};
Global<std::string> Notice::NoticeInfo;

std::string Notice::NoticeFileName() { return EncryptHelper::RecordName("NoticeData"); }
std::string Notice::NoticeFilePath() { return GameFilePath::GetBasePath() + "/" + NoticeFileName(); }

void Notice::ReadNotice() {
	NoticeID = 1;
	NoticeInfo = "";
	Json record = EncryptHelper::ReadRecord(NoticeFilePath());
	if (!record.Has("ID") || !record.Has("Info")) return;
	auto id = ReadInt(record["ID"].AsText());
	if (!id) return Log::Error("the id of the kept notice is no number");
	NoticeID = *id;
	NoticeInfo = record["Info"].AsText();
}

void Notice::SaveNotice(int noticeID, const std::string &info) {
	// The file comes first: the globals must not show a notice that the next ReadNotice would not
	// find.
	if (!EncryptHelper::WriteRecord(NoticeFilePath(), Json::Object().Set("ID", noticeID).Set("Info", info))) return;
	NoticeID = noticeID;
	NoticeInfo = info;
}
