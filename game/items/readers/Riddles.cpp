/*
 * Leads from the ID of a riddle to the screen that shows it. Some IDs open a panel that needs
 * nothing more; others go through the helpers here, which open a panel and hand it a text or
 * picture.
 */
#include "game/items/readers/Riddles.h"

#include "game/app/text/DescFormat.h"
#include "game/items/readers/LettersPanel.h"
#include "game/items/readers/MagneticTapePanel.h"
#include "game/items/readers/ManuscriptsPanel.h"
#include "game/items/readers/PictureLettersPanel.h"
#include "game/items/readers/PocketWatchPanel.h"
#include "game/items/readers/Reading.h"
#include "game/world/elements/notices/NoticWidgetPanel.h"
#include "game/world/places/bridge/UltravioletCollectorPanel.h"
#include "game/world/places/butterflies/ScratchingMusicPanel.h"
#include "game/world/places/islands/EnergyDetectionPanel.h"
#include "tables/click_part_def.h"
#include "tables/riddle_def.h"

static void Read(std::initializer_list<int> lines) {
	if (auto panel = ::Open<ManuscriptsPanel>()) panel->Init(Reading::Lines(lines));
}

// The ID finds the row and the row names the picture, so the two numbers may differ. The row is
// looked up before opening, so that no panel comes up without a picture.
static void ReadPicture(int id) {
	auto *riddle = CSV::riddle_def::Get(id);
	if (!riddle) return;
	if (auto panel = ::Open<PictureLettersPanel>()) panel->Init(riddle->res_id());
}

static void ReadNotice() {
	auto *notice = CSV::click_part_def::Find(1);
	if (!notice) return;
	if (auto panel = ::Open<NoticWidgetPanel>()) panel->Init(DescFormat::GetDesc(notice->icon_content()), {});
}

// True means that the ID has a case here; a helper that misses its table row opens nothing and the
// answer is still true. Within this class the plain name Open means this method, so the panels
// need the leading "::".
bool Riddles::Open(int id) {
	switch (id) {
	case 1: ::Open<ScratchingMusicPanel>(); break;
	case 3: ::Open<PocketWatchPanel>(); break;
	case 4: ::Open<UltravioletCollectorPanel>(); break;
	case 5: ::Open<LettersPanel>(); break;
	case 6: ::Open<MagneticTapePanel>(); break;
	case 7: Read({939, 940, 941, 942}); break;
	case 8: Read({943, 944, 945}); break;
	case 9: ::Open<EnergyDetectionPanel>(); break;
	case 14:
	case 39:
	case 55:
	case 56: ReadPicture(id); break;
	case 57: ReadNotice(); break;
	case 75: Read({3618}); break;
	default: return false;
	}
	return true;
}
