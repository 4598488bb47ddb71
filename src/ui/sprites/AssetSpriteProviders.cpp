#include "ui/sprites/AssetSpriteProviders.h"

#include "core/Errors.h"
#include "core/Numbers.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <algorithm>

namespace Palvo {

Promise<Sprite> AssetItemTypeCardSpriteProvider::GetSprite(ItemTypeEnum itemTypeEnum) {
    const SpriteTable::Row* row = _table.FindRow(ToString(itemTypeEnum));
    if (row && row->Sprites.at(0)) return Promise<Sprite>::Resolved(*row->Sprites[0]);
    return _icons.GetSprite(itemTypeEnum);
}

Promise<Sprite> AssetBuildingSkinSpriteProvider::GetSprite(BuildingSkinEnum buildingSkinEnum) {
    return _greatHallProvider->GetGreatHallLevel().Then(this, [this, buildingSkinEnum](uint32_t level) {
        return _table.Find("building skin type", ToString(buildingSkinEnum), level);
    });
}

Promise<std::vector<int32_t>> AssetProfilePicSpriteProvider::GetProfilePicIds() {
    std::vector<int32_t> ids;
    for (const SpriteTable::Row& row : _table.Rows)
        if (int32_t id; TryParseNumber(row.Key, id)) ids.push_back(id);
    if (ids.empty()) return Promise<std::vector<int32_t>>::Rejected(Error("No profile sprites setup!"));
    return Promise<std::vector<int32_t>>::Resolved(std::move(ids));
}

Promise<Sprite> AssetProfilePicSpriteProvider::GetProfilePicSprite(int32_t profilePicId) {
    const SpriteTable::Row* row = _table.FindRow(std::to_string(profilePicId));
    const std::optional<Sprite>& sprite = row && row->Sprites.at(0) ? row->Sprites[0] : _table.Default;
    if (!sprite) return Promise<Sprite>::Rejected(Error("No profile sprites setup and no default!"));
    return Promise<Sprite>::Resolved(*sprite);
}

Promise<std::vector<SpriteSheet>> AssetUserInterfaceSpriteSheetProvider::GetAllSpriteSheets() {
    if (_allSpriteSheets.empty())
        return Promise<std::vector<SpriteSheet>>::Rejected(Error("No sprite sheets are setup!"));
    return Promise<std::vector<SpriteSheet>>::Resolved(_allSpriteSheets);
}

Promise<SpriteSheet>
AssetUserInterfaceSpriteSheetProvider::GetSpriteSheet(const std::string& spriteSheetName) {
    for (const SpriteSheet& sheet : _allSpriteSheets)
        if (sheet.WholeSpriteSheet.Name.starts_with(spriteSheetName))
            return Promise<SpriteSheet>::Resolved(sheet);
    return Promise<SpriteSheet>::Rejected(
        Error("No SpriteSheet with name \"" + spriteSheetName + "\" found!"));
}

Promise<Sprite> AssetUserInterfaceSpriteSheetProvider::GetSprite(const std::string& spriteName) {
    const size_t point = spriteName.find('.');
    if (point == spriteName.npos)
        return Promise<Sprite>::Rejected(Error("Unexpected Sprite Address Format \"" + spriteName +
                                               "\", should be [SpriteSheetName].[SpriteName]"));
    const std::string sheetName = spriteName.substr(0, point);
    const std::string memberName =
        spriteName.substr(std::min(spriteName.find_first_not_of('.', point), spriteName.size()));
    return GetSpriteSheet(sheetName).Then(nullptr, [sheetName, memberName](const SpriteSheet& sheet) {
        for (const Sprite& member : sheet.SpriteSheetMembers)
            if (member.Name.ends_with(memberName)) return member;
        throw Error("No Sprite with name \"" + memberName + "\" found in SpriteSheet \"" + sheetName + "\"");
    });
}

} // namespace Palvo
