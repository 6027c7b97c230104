#pragma once
#include "protocol/Forward.h"
#include "ui/features/map/BlockGround.h"
#include "ui/widgets/CellList.h"

class Sprite;
class TextureWidget;
class UIIcon;

// Somebody or something on the map: a player's face, or a picture.
class UIEnigmaHistoryMark : public NorwendBehaviour {
public:
    Bound<UIIcon> face{"face"};
    Bound<Sprite> picture{"picture"};
};

// The map of an Enigma, with all that was there at one moment.
class UIEnigmaHistoryMap : public NorwendBehaviour {
public:
    void Setup(std::uint32_t enigmaCode);
    void ShowHistory(const Norwend::Network::mission_protocol::enigma_history_struct& history);

private:
    Bound<TextureWidget> mapTexture{"mapTexture"};
    Template<UIEnigmaHistoryMark> mark{"mark"};
    CellList<UIEnigmaHistoryMark> marks_;
    BlockGround ground_;
};
