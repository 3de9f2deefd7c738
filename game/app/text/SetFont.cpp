/*
 * Picks the font by language and hands it to the texts below the canvas.
 */
#include "game/app/text/SetFont.h"

#include "engine/draw/Font.h"
#include "engine/ui/Text.h"
#include "game/save/FileSaveData.h"

Global<Ref<SetFont>> SetFont::Me;

void SetFont::SetNowFont() {
	NowFont = Fonts::Get(FileSaveData::Me->GSystem.language == 1 ? "Font/msyh" : "Font/fzcy");
	ToSetTextFont();
}

void SetFont::ToSetTextFont() {
	// Starts two levels down, so a text on a panel's own node is not reached.
	for (NodeRef &panel : node->Children())
		for (NodeRef &part : panel->Children()) SetText(part);
}

void SetFont::SetText(NodeRef trans) {
	for (Ref<Text> &text : trans->All<Text>()) {
		text->cutBottom = false;
		text->font = NowFont;
	}
}
