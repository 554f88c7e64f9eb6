/*
 * Copies the loader's results into new rows at each read, so rows already handed out don't follow
 * later takes.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Shows what the loader holds at the moment, pictures apart from all else.</summary>
public sealed class LoadManagerViewer : Component
{
    public List<LoadParamViewer> asset_normal => Rows(ofPictures: false);
    public List<LoadParamViewer> asset_img => Rows(ofPictures: true);

    static List<LoadParamViewer> Rows(bool ofPictures) =>
        [.. LoadManager.getInstance().asset_map.Values.Where(result => IsPicture(result) == ofPictures).Select(Row)];

    static bool IsPicture(LoadParam result) => result.fileType is LoadFileType.IMG or LoadFileType.MAP;

    /// <summary>
    /// Adds up the takes of all holders: 2 by one and 1 by another give 3. Results other than
    /// bundles show 0 models.
    /// </summary>
    static LoadParamViewer Row(LoadParam result) =>
        new(result.url, result.fileType, result.keepTime, result.reference.Values.Sum(), (result as BundleLoadParam)?.instanceNum ?? 0);
}
