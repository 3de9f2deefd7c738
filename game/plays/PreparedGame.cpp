#include "game/plays/PreparedGame.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/plays/PlayHand.h"
#include "game/app/MainApp.h"
#include "game/fight/death/Inheritance.h"
#include "game/items/DropModule.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/SlotFile.h"
#include "game/units/Hero.h"
#include "game/world/entry/EnterGameModule.h"
#include "service/Service.h"
#include "tables/local_mail.h"

#include <algorithm>
#include <filesystem>

namespace {

constexpr int DeepestLikeness = 20, FirstRole = 1;

/// Objects are changed member by member; anything else takes the place of what was there.
Json Changed(Json value, const Json &changes) {
	if (!value.IsObject() || !changes.IsObject()) return changes;
	for (auto &[key, change] : changes.Members()) value.Set(key, Changed(value[key], change));
	return value;
}

/// A description together with those that it is like. Their items add up.
Json Describe(const std::filesystem::path &file, int depth = 0) {
	std::string error = "cannot be read";
	auto text = Files::Read(file);
	auto own = text ? Json::Parse(*text, &error) : std::nullopt;
	if (!own) throw SaveError(file.string() + ": " + error);
	for (auto &[key, value] : own->Members()) {
		constexpr std::string_view Known[] = {"about", "like", "role", "items", "game", "device"};
		if (std::ranges::find(Known, key) == std::end(Known)) throw SaveError(file.string() + ": what is " + key + "?");
	}
	if (!own->Has("like")) return *own;
	if (depth > DeepestLikeness) throw SaveError(file.string() + " is like itself");
	Json other = Describe(file.parent_path() / ((*own)["like"].AsText() + ".json"), depth + 1);
	Json items = other["items"];
	for (const Json &item : (*own)["items"].Elements()) items.Add(item);
	return Changed(other, *own).Set("items", items);
}

Json Document(const SavedList &members, const void *root) {
	JsonWriter to;
	to.BeginObject();
	members.Write(root, to);
	to.EndObject();
	return *Json::Parse(to.text);
}

/// A name that no record has would be passed over in silence, and the play would test something else.
void RequireKept(const Json &document, const Json &changes, const std::string &path = "") {
	for (auto &[key, change] : changes.Members()) {
		if (!document.Has(key)) throw SaveError("a save has no " + path + key);
		RequireKept(document[key], change, path + key + ".");
	}
}

/// Changes those members of a root that `changes` names, and gives all that it then saves.
Json Change(const SavedList &members, void *root, const Json &changes) {
	Json before = Document(members, root), changed = Json::Object();
	for (auto &[key, change] : changes.Members()) changed.Set(key, Changed(before[key], change));
	members.Read(root, changed);
	return Document(members, root);
}

void BeginGame(int role) {
	FileSaveData &device = *FileSaveData::Me;
	GameSystem &system = device.GSystem;
	system.IsLookAgree = system.IsLookAdAgree = system.IsLookPrivacy = true;
	system.IsChooseUserProtocol = system.IsChoosePrivacy = true;
	// Else the notice of waiting mail would lie over every game that is begun.
	for (const CSV::local_mail &letter : CSV::local_mail::ms_table) system.receiveLocalMailList.push_back(letter.id());
	if (Service::IsRunning()) Service::Do("unwelcomed");
	device.ReadSaveID = 0;
	FileSaveData::DeleteSlot(device.ReadSaveID);
	device.FileList[device.ReadSaveID] = "new";
	PlayerData::Clear();
	Hero::CreateHero(0, role, "528-5920");
	EnterGameModule::CreateGame();
}

/// From the start of the program into the only saved game.
std::optional<std::string> Resume(PlayHand &hand, std::string_view) {
	for (const char *step : {"until StartUIPanel/StartUI/Start 30", "wait 1", "tap StartUIPanel/StartUI/Start",
	                         "until *MainPanel", "wait 1"})
		if (auto problem = hand.Do(step)) return std::string(step) + ": " + *problem;
	return {};
}

/// For the player who is logged in, at the service and on the screen.
std::optional<std::string> SetDiamonds(PlayHand &, std::string_view count) {
	if (auto problem = Service::Do(Format("diamonds {0}", count))) return problem;
	FileSaveData::Me->GProperty.Diamond = ToInt(count);
	return {};
}

const bool gamesTaught =
    PlayHand::Teach("diamonds", SetDiamonds) && PlayHand::Teach("resume", Resume) &&
    PlayHand::Teach("prepare", [](PlayHand &, std::string_view file) { return PreparedGame::Save(std::string(file)); });

} // namespace

std::optional<std::string> PreparedGame::Save(const std::string &file) try {
	Json description = Describe(file);
	BeginGame(description["role"].Int(FirstRole));
	for (const Json &item : description["items"].Elements())
		DropModule::AddDropProp(item[0].Int(), item[1].Int(), item[2].Int(), DropPropWay::其他);

	Json saved = Json::Object();
	for (const SlotFile &slot : SlotFile::All())
		saved = Changed(saved, Change(slot.members, slot.root, description["game"]));
	RequireKept(saved, description["game"]);
	FileSaveData &device = *FileSaveData::Me;
	RequireKept(Change(device.FileSave(), &device, description["device"]), description["device"]);

	SlotSave::Begin(device.ReadSaveID);
	SlotSave::End();
	MainApp::Me->IsCanStart = false; // what runs on knows nothing of the changes, and must not save over them
	if (!device.isSaveEnd) return "the game could not be saved";
	return {};
} catch (const SaveError &error) {
	return error.what();
}
