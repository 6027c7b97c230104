#include "ModelFile.h"

#include <iterator>

#include "art/Creatures.h"
#include "art/People.h"
#include "art/Things.h"
#include "art/Wagons.h"
#include "engine/ParseText.h"

ModelFile::ModelFile(std::string_view path) {
    const std::string_view file = path.substr(path.rfind('/') + 1);
    isBlank_ = file.starts_with("KP");
    for (std::size_t at = file.find('_'); at != file.npos; at = file.find('_', at + 1)) {
        std::string_view rest = file.substr(at + 1);
        if (const auto code = TakeNumber<int>(rest))
            codes_.push_back(*code);
    }
}

ModelFile::Kind ModelFile::GetKind() const {
    const int type = Code(0);
    if (IsFacility())
        return Kind::Tool;
    if (type / 100 == 3)
        return Code(1) == 2 ? Kind::Tool : Kind::Wagon;
    if (type >= 700)
        return Kind::Giant;
    if (type / 100 != 2)
        return Kind::Person;
    constexpr Kind kKinds[] = {Kind::Blob, Kind::Beast, Kind::Crab, Kind::Bird, Kind::Giant, Kind::Fish};
    return kKinds[static_cast<std::size_t>(Creatures::BuildOf(type, Code(1)))];
}

Skeleton ModelFile::Bones() const {
    switch (GetKind()) {
        case Kind::Person:
            return People::BonesOf(People::LookOf(Code(0), Code(1)));
        case Kind::Wagon:
            return Wagons::Bones();
        case Kind::Tool:
            return Wagons::PartBones();
        default:
            return Creatures::BonesOf(Code(0), Code(1));
    }
}

bool ModelFile::HasBones() const {
    if (GetKind() == Kind::Wagon)
        return IsNorwendBase();
    return codes_.size() < 4 || GetKind() == Kind::Tool;
}

Shared<Mesh> ModelFile::MakeMesh() const {
    const int type = Code(0), category = Code(1);
    switch (GetKind()) {
        case Kind::Wagon:
            return category == 10    ? Wagons::MakeEyes()
                   : IsNorwendBase() ? Wagons::MakeBase()
                                     : Wagons::MakeHouse(Code(2));
        case Kind::Tool: {
            constexpr const char* kFacilities[] = {"crate", "pickaxe", "workbench", "bookshelf"};
            if (IsFacility())
                return Things::Load({kFacilities[static_cast<unsigned>(Code(3) + 3) % std::size(kFacilities)], {}});
            return Wagons::MakePart(Code(2));
        }
        case Kind::Giant:
            return Creatures::MakeGiantPart(category, codes_.size() == 4 ? Code(2) : 0);
        case Kind::Person:
            break;
        default:  // a thing is a base without a shape, and a part
            return codes_.size() == 2 ? nullptr : Creatures::Make(type, category, Code(codes_.size() == 5 ? 4 : 2));
    }
    if (isBlank_) {
        People::Look shade = People::LookOf(1, 0);
        shade.skin = shade.cloth = shade.second = shade.trim = 0xFF8890A8;
        return People::Make(shade, People::kClothes | People::kFace);
    }
    if (codes_.size() == 5)
        return MakePart();
    return codes_.size() == 2 ? nullptr : People::Make(People::LookOf(type, category), People::kWhole);
}

Shared<Mesh> ModelFile::MakePart() const {
    const People::Look& look = People::LookOf(Code(0), Code(1));
    const bool isAvatar = Code(0) < 100;
    const int part = Code(2), number = Code(3), variation = Code(4);
    switch (part) {
        case 0:
        case 2:
        case 3:
            return People::MakeHeld(
                Things::ByModel(static_cast<std::uint32_t>(part * 100'000 + number * 100 + variation)), &look);
        case 1:
            return People::Make(People::Dressed(look, People::CostumeOf(isAvatar, number, variation)),
                                isAvatar ? People::kClothes : People::kWhole & ~People::kFace);
        case 10:
            return isAvatar ? People::MakeFace(look, number) : People::Make(look, People::kFace);
        case 11:
            return People::MakeHair(look, number);
        case 14:  // a second face, and two more models that few have
        case 30:
        case 31:
            return nullptr;
        default:
            return People::MakeHat(look, number);
    }
}
