#pragma once
#include "CommonDialogManager.h"

// Hears a question that nobody but the player may answer:
//
//     CommonDialogManager::OpenYesNo(text, OnlyByPlayer({this, &Me::Mutate}, {this, &Me::Stay}, {this, &Me::Ask}));
//
// When something else takes the question away, he has neither agreed nor refused: `again` runs, once no other one is
// open.
CommonDialogManager::CB_Dialog OnlyByPlayer(const Callback<>& agree, const Callback<>& refuse,
                                            const Callback<>& again = {});
