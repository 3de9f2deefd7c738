#include "game/net/updates/UploadNote.h"

#include "engine/files/Files.h"
#include "game/save/files/GameFilePath.h"

static std::string File() { return GameFilePath::OfThisDevice("upload.txt"); }

bool UploadNote::Write(const std::string &userID) { return Files::Write(File(), userID); }
bool UploadNote::IsFor(const std::string &userID) { return Files::Read(File()) == userID; }
void UploadNote::Clear() { Files::Remove(File()); }
