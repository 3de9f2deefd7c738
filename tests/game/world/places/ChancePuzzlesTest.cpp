/*
 * Solves the story's chance-driven puzzles by tapping and dragging, using the numbers and pictures
 * on the screen. Small helpers turn text into numbers, count coloured patches, fit jigsaw pieces
 * by their edges and search for a sudoku filling. Each puzzle test gives the needed items, puts
 * the hero at the place, opens the panel, reads it, acts and then asks the progress record for
 * success. The puzzle tests run with three seeds, and a final test compares the decoded spectrum
 * pictures with their table.
 */
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropType.h"
#include "game/ui/LoadPanel.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/altar/PlayerTipsModule.h"
#include "game/world/places/altar/TurtlesPanel.h"
#include "game/world/places/bridge/ConsoleRiddle.h"
#include "game/world/places/doors/DoorRiddles.h"
#include "game/world/places/doors/JigsawRiddle.h"
#include "game/world/places/spectrum/SpectrumRiddle.h"
#include "game/world/places/spectrum/SpectrumStoneInfoPanel.h"
#include "tables/moire_def.h"
#include "tables/monster_riddle_def.h"

#include "tests/game/world/NewGame.h"
#include "tests/game/world/places/AtPlaces.h"
#include <algorithm>
#include <cmath>

#include <climits>
#include <map>
#include <regex>

// Each puzzle is solved from what its screen shows. The records are asked only whether it is solved.

namespace {

// "07:30:05" gives 7, 30 and 5. Signs are not read, and a text without digits gives an empty list,
// which callers have to check before they use an entry.
std::vector<int> NumbersIn(const std::string &text) {
	static const std::regex number("[0-9]+");
	std::vector<int> numbers;
	for (std::sregex_iterator it(text.begin(), text.end(), number), end; it != end; ++it)
		numbers.push_back(ToInt(it->str()));
	return numbers;
}

// From 0 for equal colours to 765 for black against white. Transparency is left out.
int Difference(Pixel a, Pixel b) { return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b); }

/// How many separate patches of that colour a picture has.
int CountPatches(const Sprite &picture, Pixel colour) {
	// A flood fill that uses the picture up: each matching pixel is blanked when counted, so a
	// patch is found once however many starting points lie in it.
	Bitmap left = picture.texture->Pixels();
	int patches = 0;
	// Starting points lie four pixels apart to save time; from a hit the fill still spreads pixel
	// by pixel.
	for (int y = 0; y < left.height; y += 4)
		for (int x = 0; x < left.width; x += 4) {
			int size = 0;
			for (std::vector<std::pair<int, int>> open{{x, y}}; !open.empty();) {
				auto [px, py] = open.back();
				open.pop_back();
				// The bounds are tested first, as the neighbours pushed below may lie outside. A
				// difference of up to 30 still counts as the same colour.
				if (px < 0 || py < 0 || px >= left.width || py >= left.height ||
				    Difference(left.At(px, py), colour) > 30)
					continue;
				// This also ends the fill, as a blanked pixel no longer matches. The colour looked
				// for must therefore differ from a blank pixel by more than 30.
				left.At(px, py) = {};
				size++;
				open.insert(open.end(), {{px + 1, py}, {px - 1, py}, {px, py + 1}, {px, py - 1}});
			}
			// Specks of 100 pixels or fewer are not taken for patches.
			patches += size > 100;
		}
	return patches;
}

/// How badly the second piece goes on from the first, to its right or below it. Nothing goes on beyond the line that
/// frames a chart.
int Seam(const Bitmap &a, const Bitmap &b, bool below) {
	// Both pieces must be of one size, since the second is read along the length of the first.
	constexpr int FrameInset = 18;
	int length = below ? a.width : a.height, sum = 0, framed = 0;
	for (int i = 0; i < length; i++) {
		// The pixel a given number of steps inward from the edge of the first piece that meets the
		// second.
		auto inside = [&](int by) { return below ? a.At(i, a.height - 1 - by) : a.At(a.width - 1 - by, i); };
		sum += Difference(inside(0), below ? b.At(i, 0) : b.At(0, i));
		framed += Difference(inside(0), inside(FrameInset)) > 100;
	}
	// An edge that stands out from the picture 18 pixels further in, along more than three
	// quarters of its length, is the chart's frame. With a length of 120 that takes 91 pixels. The
	// result is far above WorstSeam, yet two of them can be added without overflow.
	return framed > length * 3 / 4 ? INT_MAX / 4 : sum;
}

/// Finds the nine pieces that go together most smoothly, row by row.
struct JigsawSolver {
	static constexpr int WorstSeam = 6000;
	// beside[a][b] rates b to the right of a, and below[a][b] rates b underneath a. The board
	// holds the pieces placed so far, and best holds the cheapest full board.
	std::vector<std::vector<int>> beside, below;
	std::vector<int> board, best;
	int leastSum = INT_MAX;

	explicit JigsawSolver(const std::vector<const Sprite *> &pieces) {
		for (const Sprite *a : pieces) {
			beside.emplace_back();
			below.emplace_back();
			for (const Sprite *b : pieces) {
				beside.back().push_back(Seam(a->texture->Pixels(), b->texture->Pixels(), false));
				below.back().push_back(Seam(a->texture->Pixels(), b->texture->Pixels(), true));
			}
		}
		Try(0);
	}
	// Tries each unused piece in the next free slot and takes it back afterwards. Slot 4, for
	// example, is rated against slot 3 on its left and slot 1 above. If no nine pieces fit, best
	// stays empty.
	void Try(int sum) {
		size_t slot = board.size();
		if (slot == 9) best = board, leastSum = sum;
		for (int piece = 0; slot < 9 && piece < int(beside.size()); piece++) {
			int left = slot % 3 ? beside[board[slot - 1]][piece] : 0,
			    up = slot >= 3 ? below[board[slot - 3]][piece] : 0;
			// Giving up as soon as the sum reaches the best one keeps the search short. It also
			// means that a full board which gets through is better than the last, so it can be
			// stored unasked.
			if (std::ranges::count(board, piece) || std::max(left, up) > WorstSeam || sum + left + up >= leastSum)
				continue;
			board.push_back(piece);
			Try(sum + left + up);
			board.pop_back();
		}
	}
};

class ChancePuzzles : public AtPlaces, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		// A game of its own: the watch, the hour of the sunlight and the altar are drawn when it is made.
		Random::Seed(GetParam());
		// Entering comes after the seed, so the same parameter draws the same puzzles.
		EnterNewGame();
		Progress().GuideID = 50;
		for (const char *panel : {"GuidePanel", "SceneMapPanel", "OpenEyesPanel", "HintPlotPanel"})
			LoadPanel::ClosePanel(panel);
		LoadPanel::ClearPanel();
	}
	static void Visit(int place, const char *panel) {
		StandAt(place);
		LoadPanel::AddPanel(panel);
		Game::Pass(0.05);
	}
};

TEST_P(ChancePuzzles, ConsoleAndSunlight) {
	for (int desk = 1; desk <= 3; desk++) Give(ConsoleRiddle::GetDesk(desk).piece.id, 10);
	Give(ConsoleRiddle::Collector, 1, PropType::Riddle);
	Visit(Places::Console, "DigitalConsolePanel");
	Tap("DigitalConsolePanel/1/Watch");
	std::vector<int> time = NumbersIn(Read("PocketWatchPanel/Time/Text"));
	ASSERT_EQ(time.size(), 3u);
	Tap("PocketWatchPanel/Button");
	for (int desk = 1; int number : time) {
		std::string path = "DigitalConsolePanel/1/Materials/" + AsText(desk++);
		// The pieces to place are the sum of the two digits: 37 takes 3 + 7 = 10 taps. The first
		// number read from the watch belongs to desk 1, and so on.
		Tap(path + "/Piece", number / 10 + number % 10);
		Tap(path + "/Button");
	}

	std::vector<int> wanted = NumbersIn(Read("DigitalConsolePanel/2/3"));
	ASSERT_EQ(wanted.size(), 1u);
	Visit(Places::Console, "UltravioletCollectorPanel");
	for (int hours = 0; hours < 24 && NumbersIn(Read("UltravioletCollectorPanel/Center/2")).at(0) != wanted[0];
	     hours++) {
		// Moves to the next full hour: at 7300 seconds it adds 3500 and reaches 10800. The panel
		// then gets a moment to show the new value, and after 24 hours the search ends in any
		// case.
		WorldTime() += 3600 - WorldTime() % 3600;
		game.Pass(0.05);
	}
	Tap("UltravioletCollectorPanel/CollectBtn");
	Tap("UltravioletCollectorPanel/SecondaryUI/True");
	game.Pass(5);
	Tap("UltravioletCollectorPanel/Ret");
	Tap("DigitalConsolePanel/2/Prop");
	EXPECT_TRUE(Progress().IsDisperse);
}

/// Only those that name their own colour are fought, and a fight is worth what the beaten monster drops.
TEST_P(ChancePuzzles, TurtlesFillTheAltarWithinTwoDays) {
	for (int day = 0; day < 2; day++) {
		for (int turtle = 1; turtle <= 4; turtle++) {
			Visit(Places::OfTurtle(turtle), "TurtlesPanel");
			TurtlesPanel::Me->Init(turtle);
			// The title's first character is the turtle's colour. A turtle whose talk contains it
			// is the kind to beat.
			std::string colour = Substring(Read("TurtlesPanel/Title"), 0, 1);
			if (Read("TurtlesPanel/Talk").find(colour) != std::string::npos)
				Places::GiveDrop(
				    CSV::monster_riddle_def::Get(Progress().TurtlesList[turtle - 1].Turtles_ID)->drop_id());
			Tap("TurtlesPanel/Ret");
		}
		// Ends the day, so that the second round meets the turtles anew.
		PlayerTipsModule::UpdateTurtlesInfo();
	}
	Visit(Places::Altar, "AltarsPanel");
	Tap("AltarsPanel/Button");
	EXPECT_TRUE(Progress().IsSummoningMutantLizardMan);
}

TEST_P(ChancePuzzles, Jigsaw) {
	// Twice the glue that is needed: one share is used by the button, and the other must survive
	// the second Finish below.
	Give(Costs{JigsawRiddle::Glue()}.Times(2));
	Visit(0, "JigsawPanel");
	auto entry = [](int index) { return Format("JigsawPanel/Scroll View/Viewport/Content/{0}/Image", index); };
	// The place in this list is the piece's index in the scroll list, and the solver's answer uses
	// the same index.
	std::vector<const Sprite *> pieces;
	while (const Sprite *piece = PictureAt(entry(int(pieces.size())))) pieces.push_back(piece);
	ASSERT_EQ(pieces.size(), 17u);
	std::vector<int> order = JigsawSolver(pieces).best;
	ASSERT_EQ(order.size(), 9u);

	for (int index = 0; index < 17; index++) {
		// A piece that is not part of the solution gives slot 9, one past the board, and is left
		// alone.
		auto slot = std::ranges::find(order, index) - order.begin();
		for (int taps = 0; slot < 9 && taps <= 17; taps++) {
			hand.Do(Format("drag [{0}] JigsawPanel/Board/{1}", entry(index), int(slot)));
			// An empty entry shows that the piece has gone to the board. Otherwise the list is
			// moved on and the drag tried again.
			if (!PictureAt(entry(index))) break;
			Tap("JigsawPanel/Right"); // it was out of reach
		}
	}
	Tap("JigsawPanel/GluingBtn");
	EXPECT_TRUE(Progress().IsFinishJigsaw) << SavedText(Progress().jigsawInfo);
	JigsawRiddle::Finish();
	EXPECT_TRUE(JigsawRiddle::Glue().IsMet()) << "it is glued once";
}

TEST_P(ChancePuzzles, CodeDoor) {
	Give({DoorRiddles::CodeDoorKey()});
	Visit(Places::CodeDoor, "CodeDoorPanel");
	Tap("CodeDoorPanel/1/True");
	for (int dial = 0; dial < 8; dial++) {
		// Groups the ten digits of a dial by their picture. The lit digit is the only one with a
		// picture of its own.
		std::map<const Sprite *, std::vector<int>> cells;
		for (int digit = 0; digit < 10; digit++)
			cells[PictureAt(Format("CodeDoorPanel/2/CodeHint/{0}/{1}", dial, digit))].push_back(digit);
		for (auto &[look, digits] : cells)
			if (int lit = digits[0]; digits.size() == 1)
				Tap(Format("CodeDoorPanel/2/Code/{0}/{1}", dial, lit <= 5 ? "Add" : "Delete"), std::min(lit, 10 - lit));
	}
	Tap("CodeDoorPanel/2/UnLockBtn");
	EXPECT_TRUE(Progress().IsOpenCodeDoor);
}

TEST_P(ChancePuzzles, Spectrum) {
	Give(SpectrumRiddle::Decoder, 1);
	Visit(Places::OfSpectrum(0), "SpectrumPanel");
	Tap("SpectrumPanel/DecodeBtn");
	const Sprite *decoded = PictureAt("SpectrumPanel/Scroll View/Viewport/Content/Image");
	Tap("SpectrumPanel/Ret");
	for (int stone = 1; stone <= 3; stone++) {
		Give(SpectrumRiddle::Wanted(stone).id, 9);
		Visit(Places::OfSpectrum(stone), "SpectrumStoneInfoPanel");
		SpectrumStoneInfoPanel::Me->Init(stone);
		const Bitmap &look = PictureAt("SpectrumStoneInfoPanel/Icon")->texture->Pixels();
		// A point in the middle of the stone's mark. Its colour is what is counted in the decoded
		// picture, and the count is the amount to put in.
		Pixel mark = look.At(look.width / 2, look.height * 47 / 100);
		Tap("SpectrumStoneInfoPanel/True");
		Tap("SpectrumStonePanel/Material/Add", CountPatches(*decoded, mark));
		Tap("SpectrumStonePanel/True");
		LoadPanel::ClearPanel();
	}
	EXPECT_TRUE(SpectrumRiddle::AllOpen());
}

TEST_P(ChancePuzzles, Sudoku) {
	Visit(Places::Sudoku, "SudokuPanel");
	Tap("SudokuPanel/1/True");
	std::vector<int> values, sums;
	// Each tap puts the next number into the cell until it is blank again. The first value thus
	// takes one tap, the second two, and the cell ends as it began.
	for (Tap("SudokuPanel/2/Sudoku/1"); const Sprite *number = PictureAt("SudokuPanel/2/Sudoku/1/Image");
	     Tap("SudokuPanel/2/Sudoku/1"))
		values.push_back(NumbersIn(number->name).at(0));
	// Entries 0 to 2 are the rows' sums and 3 to 5 the columns'.
	for (int line = 1; line <= 6; line++) sums.push_back(ToInt(Read("SudokuPanel/2/Num/" + AsText(line))));

	std::array<int, 9> taps{};
	// Searches by trial, with sums holding what each line still lacks. Cell 5 lies in row 1 and
	// column 2, so it draws on sums[1] and sums[5]. A row must come out at zero with its third
	// cell, which cuts off wrong branches early. The same value may be used in several cells.
	std::function<bool(int)> fill = [&](int cell) {
		if (cell == 9) return std::ranges::count(sums, 0) == 6;
		int &row = sums[cell / 3], &column = sums[3 + cell % 3];
		// The taps are counted along with the values, so on success the entry is the number of
		// taps that brings up the chosen value.
		for (taps[cell] = 1; int value : values) {
			row -= value, column -= value;
			if (row >= 0 && column >= 0 && (cell % 3 < 2 || row == 0) && fill(cell + 1)) return true;
			row += value, column += value, taps[cell]++;
		}
		return false;
	};
	ASSERT_TRUE(fill(0));
	// Unlocking is first tried on the empty board, which must be refused with a message.
	Tap("SudokuPanel/2/UnLock");
	EXPECT_EQ(Toast(), Word(913));
	for (int cell = 0; cell < 9; cell++) Tap("SudokuPanel/2/Sudoku/" + AsText(cell + 1), taps[cell]);
	for (int lamp = 1; lamp <= 6; lamp++)
		EXPECT_EQ(PictureAt("SudokuPanel/2/CueLight/" + AsText(lamp))->OwnName(), "Sudu_Light_2");
	Tap("SudokuPanel/2/UnLock");
	EXPECT_TRUE(Progress().IsOpenSudoku);
}

INSTANTIATE_TEST_SUITE_P(Seeds, ChancePuzzles, testing::Values(1, 2, 3));

TEST_F(AtPlaces, EveryDecodedSpectrumShowsItsAmounts) {
	// The least difference between two of these colours is 271, far above the tolerance of 30 in
	// CountPatches, so a patch cannot count for two stones.
	constexpr Pixel Marks[] = {{0xf0, 0x40, 0x30, 255}, {0x30, 0xd0, 0x50, 255}, {0x38, 0x78, 0xff, 255}};
	for (int variant = 1; variant <= 12; variant++) {
		auto *row = CSV::moire_def::Get(variant);
		ASSERT_TRUE(row);
		for (int stone = 0; stone < 3; stone++)
			EXPECT_EQ(CountPatches(*LoadSprite::GetMoire(row->picture_res_id()), Marks[stone]),
			          row->cost_item_quantity()[stone])
			    << variant;
	}
}

} // namespace
