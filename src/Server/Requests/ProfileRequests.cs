using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Keeps one copy of each player's save. Version and name tell the client whether somebody else has written since.</summary>
sealed class ProfileRequests
{
    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CGetProfile, SGetProfile>(Get);
        dispatcher.Answer<CCreateProfile, SCreateProfile>(Create);
        dispatcher.Answer<CUpdateProfile, SUpdateProfile>(Update);
    }

    static SGetProfile Get(Player player, CGetProfile request)
    {
        var held = Held(player);
        return IsSame(held, request.OldVersion, request.DwelloryOldName) ? new SGetProfile() : throw Conflict(new SGetProfile { Profile = held });
    }

    static SCreateProfile Create(Player player, CCreateProfile request)
    {
        if (player.Profile != null)
            throw new RequestRefused(ErrorCode.ProfileExistsError, "profile exists");
        Store(player, request.Profile);
        return new SCreateProfile();
    }

    static SUpdateProfile Update(Player player, CUpdateProfile request)
    {
        var held = Held(player);
        if (!IsSame(held, request.OldVersion, request.DwelloryOldName))
            throw Conflict(new SUpdateProfile { Profile = held });
        Store(player, request.Profile);
        return new SUpdateProfile { Profile = new Profile { Version = request.Profile.Version } };
    }

    /// <summary>Older programs, and the copies that they have made, have no name.</summary>
    static bool IsSame(Profile held, ulong version, string name) =>
        held.Version == version && (held.DwelloryName == name || held.DwelloryName == "" || name == "");

    static Profile Held(Player player) => player.Profile ?? throw new RequestRefused(ErrorCode.ProfileNotExistsError, "no profile");

    static void Store(Player player, Profile? profile)
    {
        if (profile is null)
            throw new RequestRefused(ErrorCode.ParameterError, "no profile sent");
        // "Force" would make the client drop its save without asking the player.
        player.Profile = new Profile { Json = profile.Json, Version = profile.Version, DwelloryName = profile.DwelloryName };
    }

    static RequestRefused Conflict(Google.Protobuf.IMessage reply) =>
        new(ErrorCode.ProfileVersionConflictionError, "profile version conflict", reply);
}
