/*
 * Shows a picture made of blocks, lets the player pay to colour them one by one, and rewards him
 * when each has its right colour. The row says where blocks lie and what is right; the record of
 * the opener says what has been painted, by block id. Choosing a block leads through Select to the
 * chooser, and a confirmed colour is paid, recorded and drawn by Select again. Select is thus the
 * one place that brings the picture up to date. Finishing checks the colours, pays the price of
 * the row and gives the drops.
 */
#include "game/world/riddles/collection/Puzzle_Paint.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/riddles/collection/MaterialChooser.h"
#include "game/world/riddles/collection/Puzzle_ColorHint.h"
#include "tables/puzzle_colour_in.h"

namespace Puzzle {

COMPONENT_NAME(Puzzle_Paint)

namespace {

// Texts by number; those without a value count on from the one before, so Paint is 2989, Lacking
// 2993 and Legend 2996. A new name in between would shift the others.
enum : int { Takes = 136, Next = 2988, Paint, StartOver, Done, Figure, Lacking, WrongColours = 2995, Legend, WipeAll };

/// Most blocks have a picture in some colours only.
constexpr Art Blocks{"Puzzle/Paint/Pic", Art::Silent, Art::None};

// Block 12 in colour 301 is "12_301"; colour 0 stands for unpainted.
std::string PictureName(int block, int colour) { return Format("{0}_{1}", block, colour); }
std::string Named(const Cost &item) { return PropModule::GetPropName(item.type, item.id) + "*" + AsText(item.count); }
void Report(const char *step) { TalkingDataMoudle::GameMonitorByKeyValuePair("上门伙伴", step, "*"); }

} // namespace

void Puzzle_Paint::Created() {
	for (auto [button, text] :
	     {std::pair{"Legend", Legend}, {"Next", Next}, {"Paint", Paint}, {"Reset", StartOver}, {"Finish", Done}})
		At(button)->Find<Text>("Text")->text = Word(text);
	OnClick("Legend", [] { Open<Puzzle_ColorHint>(); });
	OnClick("Next", &Puzzle_Paint::OnClickNext);
	// The button paints the selected block, just as a tap on that block would.
	OnClick("Paint", [this] { OnClickPuzzle(clicPuzzle); });
	OnClick("Reset", &Puzzle_Paint::OnClickReset);
	OnClick("Finish", &Puzzle_Paint::OnClickFinish);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void Puzzle_Paint::Init(int id, Counts &PaintRecodeDic, std::function<void()> Finish) {
	// A pointer to the record of the opener, which must outlive the panel. Strokes are written
	// straight into it, so they remain when the panel is closed halfway.
	this->PaintRecodeDic = &PaintRecodeDic;
	FinishCallBack = std::move(Finish);
	Puzzle_Colour_In = CSV::puzzle_colour_in::Get(id);
	if (!Puzzle_Colour_In) return LoadPanel::ClosePanel(node);
	SetText("Title", DescFormat::GetDesc(Puzzle_Colour_In->title()));
	if (Cost item = Consumption(); item.type != 0)
		Uncovered::Keep(Find<Text>("Consumption"), [item] {
			return Word(Takes) + Word(Words::Colon) + (item.IsMet() ? Named(item) : InRed(Named(item)));
		});
	InitPuzzleImage();
	Report("上色进入");
}

// What the row and the record say

int Puzzle_Paint::IndexOf(int block) const {
	for (int i = 0; i < Puzzle_Colour_In->colourblocks_pic_id().size(); i++)
		if (Puzzle_Colour_In->colourblocks_pic_id()[i] == block) return i;
	return None;
}

bool Puzzle_Paint::IsFixed(int block) const {
	int index = IndexOf(block);
	// A right colour of 0 marks a block that is not to be painted. A block that is not in the row
	// counts as not fixed, on which OnClickNext relies to end its loop.
	return index != None && Puzzle_Colour_In->correct_colourblock_id()[index] == 0;
}

int Puzzle_Paint::FirstPaintable() const {
	for (int block : Puzzle_Colour_In->colourblocks_pic_id())
		if (!IsFixed(block)) return block;
	return None;
}

int Puzzle_Paint::ColourOf(int block) const {
	const int *colour = PaintRecodeDic->Find(AsText(block));
	// A recorded colour for which the block has no picture is treated as unpainted.
	return colour && Blocks(PictureName(block, *colour)) ? *colour : 0;
}

std::vector<BaseUnitData> Puzzle_Paint::ColoursFor(int block) const {
	auto colours =
	    BaseUnitData::Of(Puzzle_Colour_In->item_type(), Puzzle_Colour_In->item_id(), Puzzle_Colour_In->item_num());
	// Colours without a picture of this block are not offered, so none can be paid for and then
	// not be seen.
	std::erase_if(colours, [block](const BaseUnitData &colour) { return !Blocks(PictureName(block, colour.ID)); });
	return colours;
}

bool Puzzle_Paint::CheckUnlock() const {
	for (int block : Puzzle_Colour_In->colourblocks_pic_id())
		if (ColourOf(block) != Puzzle_Colour_In->correct_colourblock_id()[IndexOf(block)]) return false;
	return true;
}

Cost Puzzle_Paint::Consumption() const {
	CSV::Ints item = Puzzle_Colour_In->consume_items();
	// The list is type, id and count. A shorter one, or a type of 0, gives an empty cost, which
	// Init takes as nothing to show.
	return item.size() >= 3 && item[0] != 0 ? Cost{item[0], item[1], item[2]} : Cost{};
}

// The picture

void Puzzle_Paint::InitPuzzleImage() {
	const auto &row = *Puzzle_Colour_In;
	Util::RemoveChildren(At("Blocks"));
	// All these lists run in parallel: entry i of each belongs to the same block.
	for (int i = 0; i < row.colourblocks_pic_id().size(); i++) {
		int id = row.colourblocks_pic_id()[i];
		NodeRef block = Util::CloneObj(At("Block"), At("Blocks"));
		block->name = AsText(id);
		block->SetLocalPos({float(row.x_coordinate()[i]), float(row.y_coordinate()[i])});
		block->At("Figure")->SetLocalPos({float(row.background_figure_x()[i]), float(row.background_figure_y()[i])});
		if (row.background_figure()[i] != 0) block->Find<Text>("Figure")->text = AsText(row.background_figure()[i]);
		// Fixed blocks get no action, so the chooser cannot be opened by tapping them.
		if (!IsFixed(id)) block->Find<Button>("")->click.Add([this, id] { OnClickPuzzle(id); });
	}
	Select(FirstPaintable());
}

/// Also shows every block in its present colour.
void Puzzle_Paint::Select(int block) {
	// Every channel is 0xC8, or 200 of 255, which dims the selected block.
	constexpr Color Selected = Color::Hex(0xC8C8C8C8, true);
	clicPuzzle = block;
	ShowAsReady(At("Reset"), !PaintRecodeDic->empty());
	for (int id : Puzzle_Colour_In->colourblocks_pic_id()) {
		auto picture = Find<Image>(Format("Blocks/{0}", id));
		// Drawn from the record each time, so callers change the record first and select
		// afterwards.
		picture->sprite = LoadSprite::GetPaintPic(PictureName(id, ColourOf(id)));
		picture->color = id == block ? Selected : Color();
		picture->NativeSize();
		// What follows is for the selected block: the preview and its number.
		if (id != block) continue;
		Find<Image>("Preview")->sprite = picture->sprite;
		SetText("Figure", Word(Figure) + AsText(Puzzle_Colour_In->background_figure()[IndexOf(id)]));
	}
}

void Puzzle_Paint::OnClickPuzzle(int block) {
	Select(block);
	Find<MaterialChooser>("Chooser")->Ask(
	    {.materials = ColoursFor(block), .confirmText = Words::OK, .confirm = [this](const BaseUnitData &colour) {
		     return OnClickSwitchMaterialSure(colour);
	     }});
}

bool Puzzle_Paint::OnClickSwitchMaterialSure(const BaseUnitData &colour) {
	if (ColourOf(clicPuzzle) == colour.ID) return true; // a second coat would change nothing
	// Paid before the record is touched. If that fails, nothing is painted and false keeps the
	// chooser open for another colour.
	if (!Costs{colour.AsCost()}.Pay()) {
		Toast(Costs::NotEnough);
		return false;
	}
	(*PaintRecodeDic)[AsText(clicPuzzle)] = colour.ID;
	Select(clicPuzzle);
	return true;
}

void Puzzle_Paint::OnClickNext() {
	// Goes by consecutive ids. With blocks 11 to 14 and 12 fixed, 11 leads to 13; after 14 comes
	// 15, which is not in the row, so it starts again at the first paintable block.
	int next = clicPuzzle + 1;
	while (IsFixed(next)) next++;
	Select(IndexOf(next) == None ? FirstPaintable() : next);
}

void Puzzle_Paint::OnClickReset() {
	if (PaintRecodeDic->empty()) return;
	// The question may outlive the panel, hence the reference that is tested.
	auto wipe = [paint = Ref(this)] {
		if (!paint) return;
		// Wipes all blocks at once; the colours spent on them are not given back.
		paint->PaintRecodeDic->Clear();
		paint->Select(paint->FirstPaintable());
	};
	if (auto question = Open<SmallHintPanel>()) question->Init(Word(Words::Note), Word(WipeAll), wipe);
}

void Puzzle_Paint::OnClickFinish() {
	// Checked before the payment, so a wrong picture costs nothing.
	if (!CheckUnlock()) return Toast(WrongColours);
	if (!Costs{Consumption()}.Pay()) return Toast(Word(Lacking) + Named(Consumption()));
	if (FinishCallBack) FinishCallBack();
	LoadPanel::ClosePanel(node);
	for (int drop : Puzzle_Colour_In->drop_id()) DropModule::AddDropProp(DropModule::AnalysisDrop_3(drop, 1), true, 1);
	Report("上色完成");
}

} // namespace Puzzle
