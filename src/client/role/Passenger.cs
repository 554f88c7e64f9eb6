using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>Holds its node where another one is, as if it hung there. The carrier may go without taking it along.</summary>
sealed class Passenger : Component
{
    Node? _carrier;
    Vector3 _place;
    Quaternion _turn;

    public void Sit(Node carrier, Vector3 place, Vector3 euler)
    {
        (_carrier, _place, _turn) = (carrier, place, Angles.FromEuler(euler));
        OnLateFrame();
    }

    protected override void OnLateFrame()
    {
        if (!_carrier.Exists()) return;
        (Node.Position, Node.Rotation) = (_carrier.ToWorld(_place), _carrier.Rotation * _turn);
    }
}
