#include "Icons.h"

#include <algorithm>
#include <cstring>
#include <iterator>
#include <map>
#include <utility>

#include "art/Creatures.h"
#include "art/MeshSketch.h"
#include "art/ModelFile.h"
#include "art/People.h"
#include "art/Things.h"
#include "core/assets/ResourcesPath.h"
#include "engine/AppFolders.h"
#include "engine/Assets.h"
#include "engine/Background.h"
#include "engine/Codecs.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/ParseText.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/Texture.h"
#include "masterdata/AVATAR_PART.h"
#include "masterdata/AvatarItemColorCodeData.h"
#include "masterdata/AvatarItemData.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EventBonusItemData.h"
#include "masterdata/GENDER.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "masterdata/StyleFixTableData.h"
#include "masterdata/WireType.h"

using namespace Norwend::Zoz;
using namespace NorwendData;
using Icons::Drawing, Icons::Meaning;

namespace {

constexpr int kSize = 128, kLargeSize = 512;
const MeshSketch::View kFromAbove{{-16, 24, 0}, {}, 0, true};  // things, as they lie before somebody

constexpr std::string_view kNameFields[] = {"name", "typeName", "foodName", "categoryName"};

using Icon = std::pair<std::uint32_t, std::uint32_t>;  // type and code

// ---- What an icon stands for

// Every row of every table that has an icon, whatever table that is.
class IconIndex {
public:
    IconIndex() {
        Enter(RecordTypeOf<NorwendDatabase>::value, &Tables());
        Enter(RecordTypeOf<NorwendDatabase2>::value, &Tables2());
    }
    const Meaning* Find(Icon icon) const {
        const auto found = meanings_.find(icon);
        return found == meanings_.end() ? nullptr : &found->second;
    }
    const std::map<Icon, Meaning>& All() const { return meanings_; }

private:
    // The tables of the database, also those in its containers.
    void Enter(const RecordType& type, const void* record) {
        for (const WireField& field : type.Fields()) {
            const void* member = static_cast<const char*>(record) + field.offset;
            if (field.type->kind != WireKind::kRecordPointer)
                Visit(*field.type, member);
            else if (const void* container = *static_cast<const void* const*>(member))
                Enter(*field.type->record, container);
        }
    }
    void Visit(const WireType& type, const void* value) {
        switch (type.kind) {
            case WireKind::kRecord:
                return Add(*type.record, value);
            case WireKind::kRecordPointer:
                if (const void* row = *static_cast<const void* const*>(value))
                    Add(*type.record, row);
                return;
            case WireKind::kList: {
                const auto& list = *static_cast<const RawList*>(value);
                for (std::uint32_t i = 0; i < list.count && MayHaveIcons(*type.value); ++i)
                    Visit(*type.value, static_cast<const char*>(list.data) + std::size_t{i} * type.value->size);
                return;
            }
            case WireKind::kMap: {
                const auto& map = *static_cast<const RawMap*>(value);
                for (std::uint32_t i = 0; i < map.count && MayHaveIcons(*type.value); ++i)
                    Visit(*type.value,
                          static_cast<const char*>(map.entries) + std::size_t{i} * type.entrySize + type.valueOffset);
                return;
            }
            default:
                return;
        }
    }
    static bool IsIcon(const WireField& field) { return field.type->record == &RecordTypeOf<IconData>::value; }
    static bool MayHaveIcons(const WireType& type) {
        if (type.kind == WireKind::kList || type.kind == WireKind::kMap)
            return MayHaveIcons(*type.value);
        if (!type.record)
            return false;
        for (const WireField& field : type.record->Fields())
            if (IsIcon(field) || (field.type->kind == WireKind::kList && MayHaveIcons(*field.type)))
                return true;
        return false;
    }
    void Add(const RecordType& type, const void* row) {
        const auto at = [row](const WireField& field) { return static_cast<const char*>(row) + field.offset; };
        Meaning meaning{type.name, {}};
        for (const WireField& field : type.Fields())
            if (field.type->kind == WireKind::kText && meaning.name.empty() &&
                Contains(kNameFields, std::string_view(field.name)))
                meaning.name = reinterpret_cast<const Text*>(at(field))->Str();
        if (&type == &RecordTypeOf<PersonTableData>::value)
            meaning.person = static_cast<const PersonTableData*>(row);
        if (&type == &RecordTypeOf<AvatarItemData>::value)
            meaning.avatarItem = static_cast<const AvatarItemData*>(row);
        if (&type == &RecordTypeOf<StackItem>::value) {
            constexpr std::uint32_t kFrame = 400, kDecoration = 401;
            const std::uint32_t effect = static_cast<const StackItem*>(row)->effectType;
            meaning.isFrame = effect == kFrame;
            meaning.isDecoration = effect == kDecoration;
        }
        for (const WireField& field : type.Fields()) {
            if (!IsIcon(field)) {
                if (field.type->kind == WireKind::kList)
                    Visit(*field.type, at(field));
                continue;
            }
            const void* icon =
                field.type->kind == WireKind::kRecord ? at(field) : *reinterpret_cast<const void* const*>(at(field));
            if (!icon)
                continue;
            const auto& data = *static_cast<const IconData*>(icon);
            meaning.isSoul = std::string_view(field.name).starts_with("anima");
            if (&type == &RecordTypeOf<NorwendFacilityData>::value)  // another one shows what it makes
                meaning.facility = std::string_view(field.name) == "icon"
                                       ? static_cast<const NorwendFacilityData*>(row)->facilityModel
                                       : 0;
            Meaning& known = meanings_[{data.type, data.code}];
            const auto isSeen = [](const Meaning& one) { return one.person || one.avatarItem || one.facility; };
            if (known.record.empty() || (isSeen(meaning) && !isSeen(known)))  // others only name it, such as shops
                known = meaning;
        }
    }

    std::map<Icon, Meaning> meanings_;
};

// ---- What it looks like

std::uint32_t Shade(std::uint32_t color, float dark) {
    return 0xFF000000 | ShapeBuilder::Mix(color, 0x181C2C, dark);
}
MeshSketch::Ground Ground(std::uint32_t color, bool isRound = false) {
    return {Shade(color, 0.15f), Shade(color, 0.6f), isRound};
}

// The emblem of a guild: a shield in two colours, with a sign on it.
Drawing DrawEmblem(std::uint32_t code) {
    constexpr std::uint32_t kColors[] = {0xFFB8323A, 0xFF2C5CA8, 0xFF2E7A4E, 0xFF6A3C94,
                                         0xFFD9A02C, 0xFF2A3348, 0xFFE8E2D2, 0xFFC8602A};
    constexpr const char* kSigns[] = {"star", "swords", "paw",  "tower", "sun",  "moon", "flower", "flame",
                                      "fish", "skull",  "horn", "heart", "book", "key",  "herb",   "feather"};
    constexpr int kFields[] = {0b0101, 0b0011, 0b0110, 0b0000};  // which quarters have the second colour
    constexpr Vector3 kQuarters[][4] = {{{0, 0.02f, 0}, {0, 0.5f, 0}, {0.46f, 0.44f, 0}, {0.46f, 0.02f, 0}},
                                        {{0, 0.02f, 0}, {0.46f, 0.02f, 0}, {0.34f, -0.3f, 0}, {0, -0.56f, 0}}};
    const std::size_t first = code * 5 % std::size(kColors);
    const std::size_t second = (first + 1 + code / 8 % 7) % std::size(kColors);
    ShapeBuilder shape;
    shape.unevenness = 0.04f;
    for (int i = 0; i < 4; ++i)
        for (const bool isRim : {true, false})
            for (int k = 1; k < 3; ++k) {
                const auto corner = [&](int number) {
                    const Vector3 place = kQuarters[i / 2][number];
                    const Vector3 seen{i % 2 ? place.x : -place.x, place.y, 0};
                    return isRim ? seen * 1.14f + Vector3{0, 0, -0.05f} : seen;
                };
                const bool isSecond = kFields[code % std::size(kFields)] >> i & 1;
                shape.Triangle(corner(0), corner(i % 2 ? k + 1 : k), corner(i % 2 ? k : k + 1),
                               isRim ? 0xFFE8C060 : kColors[isSecond ? second : first]);
            }
    Drawing drawing;
    drawing.sketch.Add(*shape.Make());
    if (const auto sign = Things::Load({kSigns[code * 7 % std::size(kSigns)], {}}))
        drawing.sketch.Add(*sign, {0, 0.03f, 0.5f}, 0.66f);
    drawing.view = {{0, 0, 0}, {}, 1.36f};
    return drawing;
}

// Where the members of a team stand. Those who get what the first one does are golden.
Drawing DrawFormation(Icon icon) {
    const auto formation = FirstRow(Tables().BattleFormationTable, [=](const auto& row) {
        return row.iconData && Icon{row.iconData->type, row.iconData->code} == icon;
    });
    ShapeBuilder shape;
    const auto& places = OrEmpty(formation).characterInfo;
    for (const auto& place : places) {
        const float x = 0.5f * (static_cast<float>(place.gridX) - 3), z = 0.7f * (static_cast<float>(place.gridY) - 2);
        const std::uint32_t color = place.effect == places[0].effect ? 0xFFF0B838 : 0xFFE8E2D2;
        shape.Tube({x, 0, z}, {x, 0.5f, z}, 0.24f, 0.08f, 8, color);
        shape.Ball({x, 0.6f, z}, {0.17f, 0.17f, 0.17f}, color);
    }
    Drawing drawing;
    drawing.sketch.Add(*shape.Make());
    drawing.view.angles = {-42, 0, 0};
    drawing.ground = Ground(0xFF4A8060);
    return drawing;
}

// Somebody who has that face, hair or eyes.
Drawing DrawAvatarItem(const AvatarItemData& item) {
    const int number = static_cast<int>(item.partModelId);
    const auto numberOf = [&](AVATAR_PART part) { return item.part == part ? number : 1; };
    const bool isWoman = item.gender == GENDER::FEMALE, areEyes = item.part == AVATAR_PART::EYECOLOR;
    const People::Look look = People::Chosen(People::LookOf(isWoman ? 2 : 1, 0), numberOf(AVATAR_PART::FACE),
                                             numberOf(AVATAR_PART::HAIRSTYLE), numberOf(AVATAR_PART::EYECOLOR));
    Drawing drawing;
    drawing.ground = Ground(0xFF8AA070);
    drawing.sketch.Add(*People::Make(look, People::kFace | People::kHair));
    const auto places = People::BonesOf(look).Places();
    drawing.view =
        areEyes ? MeshSketch::View{{0, 0, 0}, places[People::kEye], 0.22f * look.head}
        : item.part == AVATAR_PART::FACE
            ? MeshSketch::View{{2, 0, 0}, places[People::kEye] - Vector3{0, 0.03f, 0}, 0.42f * look.head}
            : MeshSketch::View{{4, 60, 0}, places[People::kHead] + Vector3{0, 0.09f, -0.06f}, 0.64f * look.head};
    return drawing;
}

constexpr std::uint32_t kUnknown = 99'999'999;  // from here on nobody is meant to see what it is

Drawing DrawThing(const Meaning* meaning, Icon icon) {
    constexpr const char* kAnything[] = {"crate", "bag", "scroll", "potion", "stone", "book"};
    // "GuildFlagData" speaks of a flag.
    const auto inWords = [](const std::string& record) {
        std::string words;
        for (const char c : record)
            words += c >= 'A' && c <= 'Z' ? std::string{' ', c} : std::string{c};
        return words;
    };
    std::optional<Things::Thing> thing;
    if (icon.second >= kUnknown)
        thing = {"question", 0xF4F0E8};
    else if (icon == Icon{})
        thing = {"horn", {}};  // the game itself speaks
    else if (meaning)
        thing = Things::ByName(meaning->name);
    if (!thing && meaning)
        thing = Things::ByName(inWords(meaning->record));
    if (!thing)
        thing = {kAnything[icon.second % std::size(kAnything)], {}};
    const bool isSkill = meaning && (meaning->record.find("Skill") != std::string::npos ||
                                     meaning->record.find("Condition") != std::string::npos);
    if (!thing->accent && (!meaning || meaning->name.empty()))  // what has no name is told by its colour
        thing->accent = 0x404040 | (icon.second * 0x9E3779u & 0xBFBFBF);
    Drawing drawing;
    if (const auto mesh = Things::Load(*thing))
        drawing.sketch.Add(*mesh);
    drawing.view = kFromAbove;
    constexpr std::uint32_t kSigns[] = {0xFFB04A3A, 0xFF3A6AB0, 0xFF3E9068, 0xFF8050A8, 0xFFB0803A};
    const std::size_t choice = std::hash<std::string>()(thing->file);
    if (meaning && (meaning->isFrame || meaning->isDecoration)) {  // nothing behind it, so that the face is seen
        drawing.view = meaning->isFrame ? MeshSketch::View{{0, 0, 0}, {}, 0.76f}
                                        : MeshSketch::View{{0, 0, 0}, {-0.38f, 0.36f, 0}, 1.5f};
        return drawing;
    }
    drawing.ground = isSkill ? Ground(kSigns[choice % std::size(kSigns)], true) : Ground(0xFF5A6E98);
    return drawing;
}

// A card or a title may bear somebody's name.
const PersonTableData* PersonOf(const Meaning* meaning) {
    if (!meaning || meaning->person || meaning->name.empty())
        return meaning ? meaning->person : nullptr;
    const auto character = FirstRow(Tables().CharacterTable, &CharacterData::name, Text(meaning->name));
    return character && character->personData ? &*character->personData : nullptr;
}

// Whoever a player could have been; his own gender and the one that is undecided are himself.
using FaceOrNone = std::optional<Icons::Face>;
FaceOrNone ownFace;
Icons::Clothes heroesClothes;
std::vector<std::pair<Icon, std::weak_ptr<Texture>>> portraits;  // that somebody shows, of whoever may change his looks

constexpr std::uint32_t kMan = 2, kWoman = 3;  // other figures are worn by both
bool IsHimself(std::uint32_t figure, const FaceOrNone& face) {
    return face && figure != (face->isWoman ? kMan : kWoman);
}

People::Look LookOfAvatar(std::uint32_t figure, const FaceOrNone& face) {
    if (!IsHimself(figure, face))
        return People::LookOf(figure == kWoman ? 2 : 1, 0);
    People::Look look = People::Chosen(People::LookOf(face->isWoman ? 2 : 1, 0), face->face, face->hair, face->eyes);
    constexpr int kPeople = 1;
    for (const auto& color : Tables().AvatarItemColorCodeTable.Find(kPeople))
        if (color.code == face->hairColor)
            look.hairColor = 0xFF000000 | color.hair1Red << 16 | color.hair1Green << 8 | color.hair1Blue;
    return look;
}

// ---- Beside the game

using Pixels = std::vector<std::uint32_t>;

// By all that decides what it looks like: whatever has changed since is drawn anew.
std::string FileNameOf(const Drawing& drawing, int size) {
    const auto& [angles, middle, height, tiltsLong, line] = drawing.view;
    const auto& [top, bottom, isRound] = drawing.ground;
    std::string all(drawing.sketch.Bytes());
    const auto add = [&](const auto&... values) {
        (all.append(reinterpret_cast<const char*>(&values), sizeof values), ...);
    };
    add(MeshSketch::kEdition, angles, middle, height, tiltsLong, line, top, bottom, isRound, size);
    return Codecs::Hex(Codecs::Md5(all)) + ".gz";
}

Pixels DrawOrRead(const Drawing& drawing, int size, const std::filesystem::path& folder) {
    const auto file = folder / FileNameOf(drawing, size);
    Pixels pixels(static_cast<std::size_t>(size * size));
    const std::size_t length = pixels.size() * sizeof(std::uint32_t);
    std::error_code error;
    if (std::filesystem::exists(file, error))
        try {
            const std::string bytes = Codecs::Ungzip(Files::Read(file), length);
            if (bytes.size() == length) {
                std::memcpy(pixels.data(), bytes.data(), length);
                return pixels;
            }
        } catch (const std::exception&) {  // half a file is drawn again
        }
    pixels = drawing.sketch.Draw(size, drawing.view, drawing.ground);
    try {
        Files::Write(file, Codecs::Gzip({reinterpret_cast<const char*>(pixels.data()), length}));
    } catch (const std::exception&) {  // a full disk: it is drawn again next time
    }
    return pixels;
}

// The program has drawn it, and can do so again in another size.
struct DrawnTexture : Texture {
    using Texture::Texture;
};

// Hands finished pictures over to their textures.
class IconDesk : public Component {
public:
    void Expect(const Shared<Texture>& texture, std::future<Pixels> pixels) {
        std::erase_if(pending_, [&](const auto& entry) { return entry.first == texture; });
        pending_.emplace_back(texture, std::move(pixels));
    }

private:
    void OnFrame() override {
        std::erase_if(pending_, [](auto& entry) {
            if (!Background::IsReady(entry.second))
                return false;
            entry.first->SetPixels(entry.second.get());
            return true;
        });
    }
    std::vector<std::pair<Shared<Texture>, std::future<Pixels>>> pending_;
};

const IconIndex& Index() {
    static TableCache<std::unique_ptr<IconIndex>> index;
    return *index.Get([] { return std::make_unique<IconIndex>(); });
}

}  // namespace

COMPONENT(IconDesk);

const Meaning* Icons::Find(std::uint32_t type, std::uint32_t code) {
    return Index().Find({type, code});
}

// Whoever lives in a wagon has a prefab, not a model file.
static void AddBody(MeshSketch& sketch, const std::string& path) {
    const auto layout = std::dynamic_pointer_cast<Prefab>(Assets::LoadFile(path));
    if (!layout)
        return;
    SceneObject& body = layout->Make(currentScene->Root(), false);
    for (const auto* renderer : body.FindAllBelow<Renderer>(true))
        if (const Mesh* mesh = renderer->ShownMesh())
            sketch.Add(*mesh);
    body.DestroyNow();
}

static std::string BodyPath(std::uint32_t model) {
    return ResourcesPath::NorwendModelPath(model / 10'000'000, model / 100'000 % 100, model / 100 % 1'000, model % 100);
}
static Drawing DrawFacility(std::uint32_t model) {
    Drawing drawing;
    AddBody(drawing.sketch, BodyPath(model));
    drawing.view = kFromAbove;
    drawing.ground = Ground(0xFF5A6E98);
    return drawing;
}

static bool MayChangeClothes(const PersonTableData& person) {
    const std::uint32_t body = person.defaultAllModel;
    return !body || ResourcesPath::ModelTypeToKind(body / 1'000'000) == MODEL_KIND::ALLY;
}
static std::uint32_t BodyOf(const PersonTableData& person, const Icons::Clothes& clothes) {
    const std::uint32_t usual = person.defaultAllModel ? person.defaultAllModel : person.defaultBodyModel;
    const auto worn = clothes.find(usual);
    return worn == clothes.end() ? usual : worn->second;
}
static Drawing DrawAs(const PersonTableData& person, bool isSoul, const FaceOrNone& face,
                      const Icons::Clothes& clothes) {
    constexpr std::uint32_t kGrounds[] = {0xFF6A8AB8, 0xFF8AA070, 0xFFB08A6A, 0xFF8A7AA8, 0xFF6AA0A0};
    Drawing drawing;
    const std::uint32_t usual = BodyOf(person, {}), code = BodyOf(person, clothes);
    drawing.ground = Ground(isSoul ? 0xFF9A60D8 : kGrounds[usual / 100 % std::size(kGrounds)], isSoul);
    const auto add = [&](const std::string& path) {
        if (const auto mesh = ModelFile(path).MakeMesh())
            drawing.sketch.Add(*mesh);
    };
    const std::uint32_t type = code / 1'000'000, category = code / 100 % 10'000, variation = code % 100;
    if (type >= 1'000) {  // a wagon, or whoever lives in it, has more digits
        constexpr std::uint32_t kWagon = 300;
        const std::uint32_t kind = code / 10'000'000;
        const auto own = BodyPath(code);
        if (kind != kWagon) {
            AddBody(drawing.sketch, own);
            drawing.view = {{4, 20, 0}, {0, person.height * 0.78f, 0}, person.height * 0.62f};
            return drawing;
        }
        add(ResourcesPath::NorwendModelPath(kind, 1, 1, 1));
        add(own);
        add(ResourcesPath::NorwendModelPath(kind, 10, 1, 1));
        drawing.view.angles = {14, 38, 0};
        return drawing;
    }
    const MODEL_KIND kind = ResourcesPath::ModelTypeToKind(type);
    if (kind == MODEL_KIND::MOB || kind == MODEL_KIND::PARTS_MOB) {
        add(ResourcesPath::AllInOneModelPath(type, category, variation));
        drawing.view.angles = {10, 28, 0};
        return drawing;
    }
    const bool isAvatar = !person.defaultAllModel;
    const std::uint32_t figure = code / 100 % 1'000;
    const int costume = People::CostumeOf(isAvatar, static_cast<int>(figure), static_cast<int>(variation));
    const bool isOffered = costume && costume <= People::kAtSea && code == usual;
    const bool wearsHisOwn = isAvatar && !isOffered && IsHimself(figure, face);
    const People::Look look = People::Dressed(
        isAvatar ? LookOfAvatar(figure, face) : People::LookOf(static_cast<int>(type), static_cast<int>(category)),
        wearsHisOwn ? face->costume.value_or(costume) : costume);
    drawing.sketch.Add(*People::Make(look, People::kWhole));
    const Vector3 head = People::BonesOf(look).Places()[People::kHead];
    drawing.view = {{4, 20, 0}, head + Vector3{0, 0.07f, 0}, 0.64f * look.head};
    if (isOffered)  // clothes reach below the neck
        drawing.view = {{4, 20, 0}, head - Vector3{0, 0.16f, 0}, 1.05f * look.head};
    return drawing;
}
Drawing Icons::DrawPerson(const PersonTableData& person, bool isSoul) {
    return DrawAs(person, isSoul, ownFace, heroesClothes);
}

std::vector<Icons::Known> Icons::All() {
    std::vector<Known> all;
    for (const auto& [icon, meaning] : Index().All())
        all.push_back({icon.first, icon.second, meaning.name});
    return all;
}

static void PaintOn(const Shared<Texture>& texture, Drawing drawing) {
    const int size = texture->Width();
    const auto folder = AppFolders::Cache() / "icons";
    currentScene->Root().Require<IconDesk>().Expect(
        texture, Background::Run([=, drawing = std::move(drawing)] { return DrawOrRead(drawing, size, folder); }));
}
// A texture that is empty until somebody has drawn it.
static Shared<Texture> Paint(Drawing drawing, int size = kSize) {
    const Shared<Texture> texture =
        Shared<DrawnTexture>::Make(size, size, Pixels(static_cast<std::size_t>(size * size)));
    PaintOn(texture, std::move(drawing));
    return texture;
}

template <class F>
static void PaintAnew(F hasChanged) {
    for (const auto& [icon, portrait] : portraits)
        if (const auto texture = portrait.lock())
            if (const Meaning* meaning = Index().Find(icon))
                if (const PersonTableData* person = PersonOf(meaning); person && hasChanged(*person))
                    PaintOn(Shared<Texture>(texture), Icons::DrawPerson(*person, meaning->isSoul));
}
void Icons::SetOwnFace(const Face& face) {
    if (ownFace == face)
        return;
    ownFace = face;
    PaintAnew([](const PersonTableData& person) { return !person.defaultAllModel; });
}
void Icons::SetClothes(const Clothes& clothes) {
    const Clothes before = std::exchange(heroesClothes, clothes);
    if (before != clothes)
        PaintAnew([&](const PersonTableData& person) { return BodyOf(person, before) != BodyOf(person, clothes); });
}
Shared<Texture> Icons::OfOther(const Shared<Texture>& portrait, const FaceOrNone& face) {
    static std::map<std::pair<Icon, FaceOrNone>, std::weak_ptr<Texture>> drawn;
    const auto own =
        std::ranges::find_if(portraits, [&](const auto& one) { return one.second.lock().get() == portrait.get(); });
    const Meaning* meaning = own == portraits.end() ? nullptr : Index().Find(own->first);
    const PersonTableData* person = PersonOf(meaning);
    if (!person)
        return portrait;
    auto& known = drawn[{own->first, person->defaultAllModel ? FaceOrNone() : face}];
    if (const auto texture = known.lock())
        return Shared<Texture>(texture);
    const auto texture = Paint(DrawAs(*person, meaning->isSoul, face, {}));
    known = texture;
    return texture;
}

Shared<Texture> Icons::InItsClothes(const Shared<Texture>& portrait) {
    FaceOrNone face = ownFace;
    if (face)
        face->costume.reset();
    return OfOther(portrait, face);
}

static std::optional<Icon> IconIn(std::string_view path) {
    std::string_view file = path.substr(path.rfind('/') + 1);
    const auto type = TakeNumber<std::uint32_t>(file);
    file.remove_prefix(file.starts_with('_'));
    const auto code = TakeNumber<std::uint32_t>(file);
    return type && code ? std::optional(Icon{*type, *code}) : std::nullopt;
}
static const Meaning* MeaningOf(Icon icon) {
    return icon.second < kUnknown ? Index().Find(icon) : nullptr;
}
static Drawing DrawingOf(Icon icon) {
    const Meaning* meaning = MeaningOf(icon);
    if (meaning && meaning->record == "GuildFlagData")
        return DrawEmblem(icon.second);
    if (meaning && meaning->record == "BattleFormationTableData")
        return DrawFormation(icon);
    if (const PersonTableData* person = PersonOf(meaning))
        return Icons::DrawPerson(*person, meaning->isSoul);
    if (meaning && meaning->facility)
        if (auto drawing = DrawFacility(meaning->facility); !drawing.sketch.IsEmpty())
            return drawing;
    return meaning && meaning->avatarItem ? DrawAvatarItem(*meaning->avatarItem) : DrawThing(meaning, icon);
}

Shared<Asset> Icons::Make(std::string_view path) {
    const auto icon = IconIn(path);
    if (!icon)
        return nullptr;
    const auto texture = Paint(DrawingOf(*icon));
    if (const PersonTableData* person = PersonOf(MeaningOf(*icon)); person && MayChangeClothes(*person)) {
        std::erase_if(portraits, [](const auto& portrait) { return portrait.second.expired(); });
        portraits.emplace_back(*icon, texture);
    }
    return texture;
}

Shared<Texture> Icons::Large(const Shared<Texture>& icon) {
    const auto known = IconIn(icon->name);
    return known && dynamic_cast<const DrawnTexture*>(icon.get()) ? Paint(DrawingOf(*known), kLargeSize) : icon;
}

Shared<Asset> Icons::MakeThing(std::string_view path) {
    const std::string_view file = path.substr(path.rfind('/') + 1);
    const Things::Thing thing{std::string(file.substr(0, file.rfind('.'))), {}};
    const auto mesh = Things::Load(thing);
    if (!mesh)
        return nullptr;
    Drawing drawing;
    drawing.sketch.Add(*mesh);
    drawing.view = kFromAbove;
    return Paint(std::move(drawing));
}
