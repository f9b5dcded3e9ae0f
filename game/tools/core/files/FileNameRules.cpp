/*
 * Checks and repairs names by their letters rather than their bytes, so that capitals and scripts
 * beyond ASCII count properly. Names are decoded from UTF-8 for comparing only; what is returned
 * keeps its own spelling.
 */
#include "game/tools/core/files/FileNameRules.h"

#include <algorithm>
#include <cwchar>

#include <wctype.h>

#include "game/tools/core/files/FolderPath.h"

namespace {
const locale_t anyScript = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);

std::wstring Letters(const std::string& text) {
    // mbstowcs takes no locale argument, so this thread's locale is switched for the call and then
    // put back.
    const locale_t before = uselocale(anyScript);
    // Bytes are enough room, as a UTF-8 character takes at least one.
    std::wstring letters(text.size(), 0);
    const std::size_t count = std::mbstowcs(letters.data(), text.c_str(), letters.size());
    uselocale(before);
    // Malformed UTF-8 yields no letters at all, so IsValidName refuses it.
    letters.resize(count == std::size_t(-1) ? 0 : count);
    return letters;
}

std::wstring LowerCase(const std::string& text) {
    std::wstring letters = Letters(text);
    for (wchar_t& letter : letters) letter = towlower_l(letter, anyScript);
    return letters;
}
}

bool FileNameRules::IsValidName(const std::string& name) {
    const std::wstring letters = Letters(name);
    return std::any_of(letters.begin(), letters.end(), [](wchar_t letter) { return iswalnum_l(letter, anyScript); });
}

std::string FileNameRules::GetValidName(const std::string& wanted, const std::string& fallback) {
    const std::string name = FilePath::MakeSafeFileName(IsValidName(wanted) ? wanted : fallback);
    return name == "display_order" ? name + " 1" : name;  // that file keeps the order of its folder
}

std::string FileNameRules::MakeUnique(const std::string& name, const std::vector<std::string>& existingNames) {
    std::vector<std::wstring> taken;
    for (const std::string& existing : existingNames) taken.push_back(LowerCase(existing));
    std::string candidate = name;
    // The number is added to the original name each time. With "rocket" and "Rocket 1" taken,
    // "Rocket" becomes "Rocket 2".
    for (int number = 1; std::find(taken.begin(), taken.end(), LowerCase(candidate)) != taken.end(); ++number)
        candidate = name + " " + std::to_string(number);
    return candidate;
}

std::string FileNameRules::GetUniqueNameInFolder(const std::string& name, const FolderPath& folder) {
    std::vector<std::string> names;
    // Files count without their extension and share one list with the folders: "Rocket.json" also
    // blocks a folder "Rocket".
    for (const FilePath& file : folder.GetFiles()) names.push_back(file.GetNameWithoutExtension());
    for (const FolderPath& inside : folder.GetFolders()) names.push_back(inside.GetFolderName());
    return MakeUnique(FilePath::MakeSafeFileName(name), names);
}

FilePath FileNameRules::PlaceForBroken(const FilePath& file) {
    const FolderPath folder = file.GetParentFolder();
    // A second broken "WorldState.json" becomes "WorldState broken 1.json", so the earlier one is
    // kept.
    const std::string name = GetUniqueNameInFolder(file.GetNameWithoutExtension() + " broken", folder);
    return folder.GetFile(name + "." + file.GetExtension());
}
