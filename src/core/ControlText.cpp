/*
 * Turns text from assets, the resource store and plain files into lines, and writes text back for
 * the tools. What comes as an asset is split by Pieces; the asynchronous loaders pass their result
 * to the LoadBlockCameraData that takes an asset. An asset that is null or isn't text gives an
 * empty list, so a callback gets that rather than an error. ReadFileData reads its own stream and
 * throws instead.
 */
#include "ControlText.h"

#include <fstream>
#include <stdexcept>

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesManager.h"

namespace Norwend::Zoz {

// With the piece after the last line end, which is mostly empty.
static ControlText::Lines Pieces(std::string_view text) {
    // Starting with one piece means the result is never empty, so pop_back is valid even for empty
    // text. "a\r\nb\n" gives "a", "b" and ""; a \r without a \n behind it stays in the text.
    ControlText::Lines pieces(1);
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] == '\n')
            pieces.emplace_back();
        else if (text[i] != '\r' || i + 1 == text.size() || text[i + 1] != '\n')
            pieces.back() += text[i];
    return pieces;
}

ControlText::Lines ControlText::LoadBlockCameraData(const Asset* asset) {
    const auto* text = dynamic_cast<const TextAsset*>(asset);
    if (!text)
        return {};
    Lines lines = Pieces(text->bytes);
    lines.pop_back();
    return lines;
}

ControlText::Lines ControlText::ReadData(const std::string& readFileName) {
    const auto text = std::dynamic_pointer_cast<TextAsset>(Assets::LoadFile(readFileName));
    Lines lines = text ? Pieces(text->bytes) : Lines();
    // Takes out the empty piece at the end along with the blank lines, but keeps a last line that
    // has no line end.
    std::erase(lines, "");
    return lines;
}

void ControlText::ReadBlockPathData(const std::string& readFileName, const Callback<const Lines&>& onResult) {
    const auto store = ResourceStore::Instance();
    store->LoadResourceAsync(readFileName + ".txt",
                             ResourceStore::OnAsset(store.Get(), [onResult](const Shared<Asset>& asset) {
                                 onResult(LoadBlockCameraData(asset.get()));
                             }));
}

// The name and the callback are taken by value because the body can still run when the caller's
// arguments are gone.
Routine ControlText::LoadBlockCameraData(std::string readFileName, Callback<const Lines&> onResult) {
    const auto store = ResourceStore::Instance();
    const ResourceStore::OnAsset onAsset(
        store.Get(), [onResult](const Shared<Asset>& asset) { onResult(LoadBlockCameraData(asset.get())); });
    const std::string path = readFileName + ".txt";
    co_await store->LoadResourceAsyncRoutine(path, onAsset);
}

ControlText::Lines ControlText::ReadActionDataFromExternalResources(const std::string& readFileName) {
    return LoadBlockCameraData(ResourcesManager::GetInstance().LoadActionData(readFileName + ".txt").get());
}

// ---- For the tools

std::string ControlText::GetDefaultActionText() {
    // Every line, down to the last, carries its line end, as LoadBlockCameraData drops whatever
    // follows the last one.
    return "#,キャラ名\n"
           "\n"
           "##,通常攻撃\n"
           "b,1001,700,0,,1.00,-1\n"
           "w,0,11,0.1\n"
           "\n"
           "##,アクティブスキル\n"
           "b,1101,710,0,,1.00,-1\n"
           "\n"
           "##,カウンタースキル、クロスカウンタースキル、死亡スキル（モーションIDは要確認）\n"
           "b,1201,711,0,,1.00,-1\n"
           "\n"
           "##,アクティブスキル★5\n"
           "b,1301,710,0,,1.00,-1\n"
           "\n"
           "##,アクティブスキル★6など特殊な設定がある場合に使用\n"
           "b,1401,710,0,,1.00,-1\n"
           "\n";
}

ControlText::Lines ControlText::ReadFileData(const std::string& readFileName) {
    std::ifstream file(readFileName, std::ios::binary);
    if (!file)
        throw std::runtime_error("'" + readFileName + "' can't be read");
    Lines lines;
    // Unlike Pieces, getline gives no empty piece after a final line end, and it still returns a
    // last line without one.
    for (std::string line; std::getline(file, line);) {
        if (line.ends_with('\r'))
            line.pop_back();
        lines.push_back(line);
    }
    return lines;
}

bool ControlText::WriteData(bool isAdd, const std::string& writeFileName, const Lines& list) {
    std::ofstream file(writeFileName, std::ios::binary | (isAdd ? std::ios::app : std::ios::trunc));
    for (const auto& text : list)
        file << text;
    // Closing flushes what is still buffered, so the check covers a write that fails this late as
    // well as a file that didn't open.
    file.close();
    return !file.fail();
}
bool ControlText::WriteData(bool isAdd, const std::string& writeFileName, const std::string& text) {
    return WriteData(isAdd, writeFileName, Lines{text, "\n"});
}

}  // namespace Norwend::Zoz
