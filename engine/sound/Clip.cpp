/*
 * Finds clips by resource path, loading each on first request and keeping it under that path.
 */
#include "engine/sound/Clip.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/sound/Recording.h"

#include <map>
#include <memory>

/// Every path that was asked for; nothing stands for those without a sound.
static Global<std::map<std::string, std::shared_ptr<const Clip>, std::less<>>> clips;

static std::shared_ptr<const Clip> Load(std::string_view path) {
	constexpr std::string_view Root = "Sound/";
	if (!path.starts_with(Root)) {
		ReportError("No sound: " + std::string(path));
		return nullptr;
	}
	auto clip = std::make_shared<Clip>();
	clip->path = path;
	// The prefix guarantees a slash. "Sound/BG/OldBG" gives the name "OldBG" and a file ending in
	// "/sounds/BG/OldBG.ogg".
	clip->name = path.substr(path.rfind('/') + 1);
	clip->file = Paths::Packaged() + "/sounds/" + std::string(path.substr(Root.size())) + ".ogg";
	Recording recording(clip->file);
	clip->seconds = recording.Seconds();
	if (recording.Good()) return clip;
	ReportError((Files::Exists(clip->file) ? "Damaged sound: " : "No sound: ") + clip->file);
	return nullptr;
}

const Clip *Clips::Find(std::string_view path) {
	auto found = clips->find(path);
	// A failed load is stored as null too, so the same path is neither opened nor reported again.
	if (found == clips->end()) found = clips->emplace(std::string(path), Load(path)).first;
	return found->second.get();
}

bool FromText(std::string_view text, const Clip *&value) {
	// Empty text means no clip and skips the lookup, so nothing is reported for it.
	value = text.empty() ? nullptr : Clips::Find(text);
	return true;
}
